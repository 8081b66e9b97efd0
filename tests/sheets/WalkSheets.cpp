// Plays by the lines of a script, and draws what the player sees, each few seconds:
//   build/release/tests/WalkSheets /tmp/sheets < walk.txt
// Lines: "at Mon 07:20", "put PLACE [YAW]", "go PLACE", "press Action", "turn DEGREES", "as 1",
// "wait SECONDS", "every SECONDS", "where PLACE", "rain". A place is "X,Y,Z" or the name of an
// object.
#include "Guide.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Picture.h"
#include "kit/characters/CharacterController.h"
#include "scenes/Content.h"
#include "world/weather/Weather.h"

#include <cstdio>
#include <iostream>
#include <sstream>

namespace {

class Walk {
public:
    // The members are built before this body runs, so content_ is already tied to game_ when the
    // scene loads.
    explicit Walk(std::string folder) : folder_(std::move(folder)) {
        game_.scenes.Load("velmaren");
        Live(0.1f);
    }
    void Do(const std::string& line);

private:
    // Plays in steps of 1/30 s and offers a picture after each one. Zero seconds or less plays
    // nothing.
    void Live(float seconds) {
        for (float t = 0; t < seconds; t += 1 / 30.f) {
            game_.Advance(1 / 30.f);
            Look();
        }
    }
    // Called once per step; it adds up the time and saves a picture when every_ seconds have
    // gathered. With 3 that is about every 90 calls. Time goes on gathering from one script line
    // to the next.
    void Look() {
        since_ += 1 / 30.f;
        if (since_ < every_) return;
        since_ = 0;
        char name[24];
        std::snprintf(name, sizeof name, "/%03d.png", ++count_);
        const Vec3 at = System().m_Character->Position();
        std::printf("%03d %s at %.1f,%.1f,%.1f\n", count_, doing_.c_str(), at.x, at.y, at.z);
        std::fflush(stdout);
        picture_.SavePng(game_, folder_ + name);
    }
    // Three numbers with commas make a point; anything else is looked up as an object's name. An
    // unknown name is reported and gives the player's own place, so "put" then only turns the
    // player.
    Vec3 PlaceOf(const std::string& words) const {
        Vec3 at;
        if (std::sscanf(words.c_str(), "%f,%f,%f", &at.x, &at.y, &at.z) == 3) return at;
        const Object* named = game_.world.Find(words);
        if (!named) std::printf("no %s\n", words.c_str());
        return named ? named->Position() : System().m_Character->Position();
    }
    void Put(Vec3 at, float yaw) {
        auto& controller = *System().m_Character->Get<CharacterController>();
        controller.SetPosition(at);
        controller.SetRotation(Turned({0, yaw, 0}));
        controller.StopMovement();
        System().cameras->m_CameraController->ImmediatePosition();
    }

    std::string folder_, doing_;
    // game_ must stay declared ahead of content_, which is built from it.
    Game game_;
    Content content_{game_, "/tmp"};
    Picture picture_{{.width = 960, .height = 540}};
    float since_ = 0, every_ = 3;
    int count_ = 0;
};

void Walk::Do(const std::string& line) {
    // The line is kept in doing_ as well, so that each picture's printed text tells which order
    // was being played.
    std::istringstream words(doing_ = line);
    std::string verb, what;
    words >> verb >> what;
    // Read for every verb, though few use it. Text that is no number gives 0: "every" alone then
    // saves a picture at each step.
    const float amount = float(std::atof(what.c_str()));
    if (verb == "at") {
        std::string hour;
        words >> hour;
        // The day and the hour were split as two words, and are joined again: "Mon" and "07:20"
        // give "Mon 07:20".
        game_.JumpTo(what + " " + hour);
    } else if (verb == "put") {
        float yaw = 0;
        words >> yaw;
        Put(PlaceOf(what), yaw);
    } else if (verb == "where") {
        const Vec3 at = PlaceOf(what);
        std::printf("%s is at %.2f,%.2f,%.2f\n", what.c_str(), at.x, at.y, at.z);
    } else if (verb == "go") {
        // Look is handed to the guide, so pictures go on being taken during the walk.
        if (!Guide{game_, 1, [this] { Look(); }}.LeadTo(PlaceOf(what)))
            std::printf("never came to %s\n", what.c_str());
    } else if (verb == "press") {
        game_.input.Press(what);
        // The game has to advance between press and release, at least three steps here, or it
        // would never run with the action held.
        Live(0.1f);
        game_.input.Release(what);
    } else if (verb == "turn") {
        // Turns add up: "turn 90" twice moves the yaw by 180.
        System().cameras->m_CameraController->Yaw += amount;
    } else if (verb == "as") {
        System().ChangeSelectCharacter(int(amount), true);
    } else if (verb == "every") {
        every_ = amount;
    } else if (verb == "rain") {
        Weather::Instance()->SetRain(Weather::HeavyRain);
    } else if (verb == "wait") {
        Live(amount);
    }
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("WalkSheets FOLDER < SCRIPT"), 1;
    Walk walk(words[1]);
    for (std::string line; std::getline(std::cin, line);) walk.Do(line);
}

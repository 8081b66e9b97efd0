// What the main thread's frames take while the player lives through a whole day, each hour where
// most people are. Below the shares of each hour stand its longest frames, and what they were busy
// with.
//   build/release/tests/LongFrames           a Monday, at 60 frames a second
//   build/release/tests/LongFrames Sat 30    a Saturday, at 30
//   build/release/tests/LongFrames Mon 60 drawn    with what a picture costs this thread
#include "CpuTime.h"
#include "Sampler.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Speakers.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Picture.h"
#include "kit/characters/CharacterController.h"
#include "npc/CharacterAI.h"
#include "scenes/Content.h"

#include <cstdio>
#include <optional>

namespace {

constexpr float kBusy = 30;  // metres around somebody
constexpr double kLong = 8;  // milliseconds
constexpr size_t kShown = 3; // of an hour's longest frames

struct Long {
    double took = 0;
    std::string when, cause;
};

void GoWhereMostAre() {
    const std::vector<CharacterAI*> all = Game::Instance().world.FindAll<CharacterAI>();
    const auto around = [&](const CharacterAI* one) {
        return std::ranges::count_if(all, [&](const CharacterAI* other) {
            return Distance(one->object->Position(), other->object->Position()) < kBusy;
        });
    };
    const auto busiest = std::ranges::max_element(all, {}, around);
    if (busiest == all.end()) return;
    System().m_Character->Get<CharacterController>()->SetPosition((*busiest)->object->Position());
}

double At(const std::vector<double>& sorted, double share) {
    return sorted[size_t(double(sorted.size() - 1) * share)];
}

void Print(const std::string& name, std::vector<double> frames, std::vector<Long> longest) {
    std::ranges::sort(frames);
    std::printf("%s  half below %.2f ms, 99 of 100 below %.2f, longest %.1f\n", name.c_str(),
                At(frames, 0.5), At(frames, 0.99), frames.back());
    std::ranges::sort(longest, std::ranges::greater(), &Long::took);
    if (longest.size() > kShown) longest.resize(kShown);
    for (const Long& one : longest)
        std::printf("    %s %5.1f ms  %s\n", one.when.c_str(), one.took, one.cause.c_str());
    std::fflush(stdout);
}

std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

} // namespace

int main(int count, char** words) {
    const std::string day = count > 1 ? words[1] : "Mon";
    const float rate = count > 2 ? std::stof(words[2]) : 60;
    Game game;
    game.audio.SetSpeakers(Speakers::Open(Speakers::Into::Memory)); // who hears waits for no sound
    Content content(game, "/tmp");
    std::optional<Picture> picture;
    if (count > 3) picture.emplace(Picture::Options{.isBlind = true});
    game.scenes.Load("velmaren");
    game.Advance(0.02f);
    Sampler sampler;
    std::vector<double> all;
    std::vector<Long> longest;
    for (int hour = 0; hour < 24; ++hour) {
        game.JumpTo(day + " " + TwoDigits(hour) + ":00");
        std::vector<double> frames;
        std::vector<Long> ofHour;
        const int inHour = int(3600 / game.clock.Speed * rate);
        for (int frame = 0; frame < inHour; ++frame) {
            if (frame % (inHour / 4) == 0) GoWhereMostAre();
            sampler.Begin();
            const double start = CpuMilliseconds();
            game.Advance(1 / rate);
            if (picture) picture->Draw(game);
            const double took = std::min(CpuMilliseconds() - start, sampler.Milliseconds());
            sampler.End();
            const bool isCalm = frame % (inHour / 4) > rate; // nobody has just been carried off
            if (!isCalm) continue;
            frames.push_back(took);
            if (took > kLong)
                ofHour.push_back({took, TwoDigits(hour) + ":" + TwoDigits(frame * 60 / inHour),
                                  sampler.Cause()});
        }
        Print(TwoDigits(hour), frames, ofHour);
        all.insert(all.end(), frames.begin(), frames.end());
        longest.insert(longest.end(), ofHour.begin(), ofHour.end());
    }
    Print("all day", all, longest);
}

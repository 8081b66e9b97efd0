// Draws what the creator offers, on three people at a time, each with other hair and headgear, or
// all adults of the town, close up:
//   build/release/tests/LookSheets /tmp/sheets [Hair|Face|Glasses|HairAcce|Adults|Backs...]
//   montage -label '%t' /tmp/sheets/*.png -tile 8x -geometry +2+2 /tmp/sheet.png
#include "characters/Cast.h"
#include "characters/clothes/Cloth.h"
#include "creator/CharaLook.h"
#include "creator/CharaMakeManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "kit/figures/Figures.h"
#include "scenes/Content.h"

#include <cstdio>
#include <span>

namespace {

// Empties the character creator's scene of its own interface, figure and camera, and photographs
// dressed people in it. Draw goes through what is offered for one part of the looks, DrawBacks
// through all hair and DrawAdults through the cast. Each of them gathers up to three people and a
// file name for Take, which builds them, takes the picture and clears them away. The same stage
// and camera serve for all pictures.
constexpr int kPeople = 3;
constexpr float kApart = 0.9f; // metres
constexpr float kBelowCrown = 0.2f;

// What is offered meets these: long, voluminous and short hair; nothing, high and wide on the head.
constexpr int kHair[2][kPeople] = {{0, 13, 17}, {7, 22, 5}}, kHeadgear[] = {0, 12, 1};
constexpr int kMoreHeadgear[] = {6, 9, 3};

class Studio {
public:
    explicit Studio(std::string folder) : folder_(std::move(folder)) {
        game.scenes.Load("CharaMake");
        for (int i = 0; i < 3; ++i) game.Advance(1 / 30.f);
        game.world.Find("Canvases")->DestroyNow();
        stage_ = game.world.Find("Stage");
        // Otherwise the creator's manager would go on running in the frames that Take advances.
        stage_->Get<CharaMakeManager>()->SetEnabled(false);
        stage_->GetBelow<Animator>()->object->SetActive(false);
        // Comes before the new eye is added, while the search below the stage cannot find that one
        // instead.
        stage_->GetBelow<Camera>()->SetEnabled(false);
        eye_ = stage_->AddChild("Eye").Add<Camera>();
        eye_->object->tag = "MainCamera";
        eye_->FieldOfView = 25;
        eye_->Far = 75;
    }
    void Draw(LookPart part, const char* folder);
    void DrawAdults();
    void DrawBacks(); // of all hair, from three sides

private:
    void Take(const std::string& name, std::span<const art::Person> people, bool isClose,
              float yaw = 180);

    std::string folder_;
    // Has to stand before content, which is given the game when it is constructed.
    Game game;
    Content content{game, "/tmp"};
    Ref<Object> stage_;
    Ref<Camera> eye_;
    Picture picture_{{.width = 420, .height = 300}};
};

// The yaw is that of the person in the middle: 180 faces the camera, and 0 shows the back. The
// height of the tallest decides how high the camera stands for a close picture.
void Studio::Take(const std::string& name, std::span<const art::Person> people, bool isClose,
                  float yaw) {
    Object& group = stage_->AddChild("People");
    const float apart = isClose ? 0.56f : kApart;
    float top = 0;
    for (size_t i = 0; i < people.size(); ++i) {
        // The body is built among the templates and just its copy joins the group, so the template
        // can go at once.
        Object& body = game.world.Templates().Add("Body");
        content.figures.Build(body, people[i]);
        Object& one = game.world.Copy(body, {.parent = &group});
        // Three people get -1, 0 and 1, which puts them 0.56 m apart when close and turns them to
        // 155, 180 and 205 degrees. With one or two people the places on the far side stay empty,
        // and the rest are not centred.
        const float aside = float(i) - float(kPeople / 2);
        one.SetLocalPose({aside * apart, 0, 0}, Turned({0, yaw + aside * 25, 0}));
        one.Get<Animator>()->Play("idle");
        body.DestroyNow();
        top = std::max(top, people[i].height);
    }
    // If the tallest is 1.7 m, a close picture is taken from a height of 1.5 m. A whole one has a
    // fixed height and stands further off.
    eye_->object->SetLocalPosition({0, isClose ? top - kBelowCrown : 0.84f, isClose ? -2.9f : -5});
    // Gives the idle animation some frames to pose the copies before the picture is taken.
    for (int i = 0; i < 3; ++i) game.Advance(1 / 30.f);
    picture_.SavePng(game, folder_ + "/" + name + ".png");
    // Whoever stayed would stand in the next picture too.
    group.DestroyNow();
}

void Studio::Draw(LookPart part, const char* title) {
    for (const int chara : {0, 1})
        for (const LookOffer& offer : OffersOf(part, chara)) {
            std::array<CharaLook, kPeople> looks;
            for (size_t i = 0; i < kPeople; ++i) {
                // Odd offers are worn with one set of headgear and even ones with the other, so
                // offer 4 meets 6, 9 and 3.
                looks[i] = {.ClothNum = int(Cloth::SeihukuA),
                            .HairNum = kHair[chara][i],
                            .GlassesNum = 0,
                            .HairAcceNum = (offer.number % 2 ? kHeadgear : kMoreHeadgear)[i]};
                // Headgear stays on just for clothes and hair, so that it does not distract from
                // the other parts.
                if (part != LookPart::Cloth && part != LookPart::Hair) looks[i].HairAcceNum = 0;
                // Must come last, since it replaces the default of the part being shown. For Hair
                // all three get the offered hair, and for HairAcce the offer takes the place of
                // the zero set above.
                looks[i].Of(part) = offer.number;
            }
            std::vector<art::Person> people;
            for (const CharaLook& look : looks)
                people.push_back(Dressed(content.figures.wardrobe, look, chara,
                                         content.cast.At(kPlayedIDs[size_t(chara)]).looks));
            char name[80];
            // The two digits keep the files in the order of their numbers, and a name too long for
            // the buffer is cut off.
            std::snprintf(name, sizeof name, "%s %c %02d %s", title, chara ? 'g' : 'b',
                          offer.number, offer.key.substr(offer.key.rfind('/') + 1).c_str());
            Take(name, people, true);
            if (part == LookPart::Cloth) Take(std::string(name) + " whole", people, false);
        }
}

void Studio::DrawAdults() {
    std::vector<art::Person> people;
    std::string names;
    for (const CastMember& member : content.cast.All()) {
        if (member.record.Age < 20) continue;
        people.push_back(member.looks);
        names += (names.empty() ? "" : ", ") + member.record.Name;
        // Goes on gathering until there are three. Their joined names become the file name.
        if (people.size() < kPeople) continue;
        Take(names, people, true);
        people.clear(), names.clear();
    }
    // The one or two adults left over still get a picture.
    if (!people.empty()) Take(names, people, true);
}

void Studio::DrawBacks() {
    for (const int chara : {0, 1})
        for (const LookOffer& offer : OffersOf(LookPart::Hair, chara)) {
            const CharaLook look{.ClothNum = int(Cloth::SeihukuA), .HairNum = offer.number};
            // The same person three times: Take turns them 25 degrees apart, which gives the three
            // sides.
            const std::vector people(kPeople,
                                     Dressed(content.figures.wardrobe, look, chara,
                                             content.cast.At(kPlayedIDs[size_t(chara)]).looks));
            char name[40];
            std::snprintf(name, sizeof name, "Back %c %02d", chara ? 'g' : 'b', offer.number);
            Take(name, people, true, 0);
        }
}

} // namespace

int main(int count, char** words) {
    constexpr std::pair<const char*, LookPart> kParts[] = {
        {"Cloth", LookPart::Cloth},     {"Hair", LookPart::Hair}, {"Face", LookPart::Face},
        {"Glasses", LookPart::Glasses}, {"Mask", LookPart::Mask}, {"HairAcce", LookPart::HairAcce}};
    if (count < 2) return std::puts("LookSheets FOLDER [PART...]"), 1;
    Studio studio(words[1]);
    // Without any part named, everything is drawn. The string_view makes count compare the text
    // and not the pointers, and a word that matches no part is passed over silently.
    for (const auto& [title, part] : kParts)
        if (count == 2 || std::count(words + 2, words + count, std::string_view(title)))
            studio.Draw(part, title);
    if (count == 2 || std::count(words + 2, words + count, std::string_view("Adults")))
        studio.DrawAdults();
    if (count == 2 || std::count(words + 2, words + count, std::string_view("Backs")))
        studio.DrawBacks();
}

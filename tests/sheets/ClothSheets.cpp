// Film strips of clothes and tails that swing: at rest, in a run, in a turn, on a chair, in wind,
// upside down.
//   build/release/tests/ClothSheets /tmp/sheets [outfit, or animal]
//   montage /tmp/sheets/*.png -tile 1x -geometry +2+2 /tmp/sheet.png
#include "actions/Aboard.h"
#include "actions/SitObject.h"
#include "characters/Cast.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "kit/figures/Figures.h"
#include "motion/chains/Wagging.h"
#include "motion/sway/Swaying.h"
#include "props/Props.h"
#include "scenes/Content.h"

#include <cstdio>

namespace {

// Takes series of pictures in which clothes and tails can be seen swinging. Film sets up an empty
// stage with a camera of its own; Take builds one body and leads it through all of kActs, saving
// kPictures for each. The acts share that one body, so each begins with the movement the one
// before has left in the cloth.
constexpr int kPictures = 6;

struct Act {
    const char *name, *state;
    float pace, turn; // metres and degrees a second
    float begin;      // seconds before the first picture
    // The six pictures of an act span about 0.6 s at this pace, and 3 s at the 0.5 of the wind.
    float every = 0.1f;
};
// The order counts: the stop follows the run after only 0.05 s, while the cloth still swings from
// it. The digits keep the files in this order when sorted by name.
constexpr Act kActs[] = {{"0 rest", "idle", 0, 0, 1},
                         {"1 run", "run", 3.5f, 0, 1},
                         {"2 stop", "idle", 0, 0, 0.05f},
                         {"3 turn", "idle", 0, 270, 0.4f},
                         {"4 sit", "Sit.Movement", 0, 0, 1},
                         {"5 wind", "idle", 0, 0, 1, 0.5f},
                         {"6 walk", "walk", 1.3f, 0, 1},
                         {"7 head", "dance_head_spin", 0, 0, 1},
                         {"8 hands", "dance_spin_flair", 0, 0, 1}};

class Film {
public:
    explicit Film(std::string folder) : folder_(std::move(folder)) {
        game.scenes.Load("CharaMake");
        for (int i = 0; i < 3; ++i) game.Advance(1 / 30.f);
        game.world.Find("Canvases")->DestroyNow();
        Object& stage = *game.world.Find("Stage");
        Object& model = *stage.GetBelow<Animator>()->object;
        // The scene's own model only lends its place to the bodies filmed later.
        model.SetActive(false);
        floor_ = model.Position();
        // Two cameras must not compete, so the stage's goes off before the new one takes the tag.
        stage.GetBelow<Camera>()->object->SetActive(false);
        eye_ = game.world.Add("Eye").Add<Camera>();
        eye_->object->tag = "MainCamera";
        eye_->FieldOfView = 22;
    }
    void Take(const std::string& outfit, bool female);

private:
    // The offset does not turn with the body, so a turning body shows its sides one after the
    // other. The camera looks at 0.82 m, about half the height of a person of 1.6 m.
    void Follow(const Object& body) {
        eye_->object->SetPosition(body.Position() + Vec3{-4.4f, 1.15f, 1.6f});
        eye_->object->LookAt(body.Position() + Vec3{0, 0.82f, 0});
    }

    // On a chair, half from behind.
    Ref<Object> SitDown(Object& body) {
        const Ref<Object> chair =
            AddProp(game.world.Add("Seats"), "Obj/Obj_ChairDiningA", body.Position(), 50);
        const SitObject& seat = *chair->GetBelow<SitObject>();
        body.SetPose(FeetBelow(*seat.object, *body.Get<Animator>(), seat.StateFor(0)),
                     seat.object->Rotation());
        return chair;
    }

    std::string folder_;
    Vec3 floor_;
    Game game;
    Content content{game, "/tmp"};
    Ref<Camera> eye_;
    Picture picture_{{.width = 240, .height = 340}};
};

// Names that start with Scene/ are built from the resources and get a swaying tail; all others are
// outfits put on a person, for whom alone female matters.
void Film::Take(const std::string& outfit, bool female) {
    Object& pattern = game.world.Templates().Add("Body");
    if (!outfit.starts_with("Scene/")) {
        art::Person person{.female = female, .height = 1.6f, .hair = "short", .outfit = outfit};
        content.figures.Build(pattern, person);
        LetFigureSway(pattern);
    } else {
        game.resources.Build(outfit, pattern);
        LetTailSway(pattern);
    }
    // The sway is set up on the pattern before this, so that the copy comes with it. Both are
    // destroyed at the end, and the next outfit starts afresh.
    Object& body = game.world.Copy(pattern);
    body.SetPosition(floor_);
    // Scene/Dog gives Dog. Without a slash rfind gives npos, and adding 1 wraps to 0, which keeps
    // the whole name.
    const std::string name = outfit.substr(outfit.rfind('/') + 1);
    for (const Act& act : kActs) {
        body.SetRotation({});
        body.Get<Animator>()->Play(act.state, 0.2f);
        // Bodies without a child called root play the state without a chair.
        const bool sits = std::string_view(act.state).starts_with("Sit") && body.Child("root");
        const Ref<Object> chair = sits ? SitDown(body) : nullptr;
        const auto live = [&](float seconds) {
            for (float t = 0; t < seconds; t += 1 / 60.f) {
                // One frame's share of the movement: a run of 3.5 m/s goes about 0.06 m, a turn of
                // 270 degrees a second 4.5 degrees. The camera follows before the game advances,
                // so it does not lag behind.
                body.SetPose(body.Position() + body.Forward() * act.pace / 60,
                             body.Rotation() * Turned({0, act.turn / 60, 0}));
                Follow(body);
                game.Advance(1 / 60.f);
            }
        };
        live(act.begin);
        for (int i = 0; i < kPictures; ++i) {
            live(act.every);
            picture_.SavePng(game,
                             folder_ + "/" + name + " " + act.name + std::to_string(i) + ".png");
        }
        if (chair) chair->DestroyNow();
    }
    body.DestroyNow();
    pattern.DestroyNow();
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("ClothSheets FOLDER [OUTFIT...]"), 1;
    Film film(words[1]);
    constexpr std::pair<const char*, bool> kOutfits[] = {
        {"blazer girl", true}, {"frilled dress", true}, {"yukata", true},
        {"witch", true},       {"prince", false},       {"Scene/Dog", true}};
    if (count == 2)
        for (const auto& [key, female] : kOutfits) film.Take(key, female);
    // Outfits named on the command line are all put on a female figure.
    for (int i = 2; i < count; ++i) film.Take(words[i], true);
}

/*
 * Builds one nameless guest from its description: looks, shape, pastime, words and hours.
 * BuildGuest makes a figure below the root and leaves it switched off; the GuestPlace on the root
 * then holds the figure together with the times of its stay. Much is derived from the guest's
 * number, such as looks, dance and lateness, so the same description gives the same guest each
 * time. The figure has to be built before its pastime, which needs its Animator.
 */
#include "scenes/town/Guests.h"

#include "art/people/Somebody.h"
#include "characters/VoiceKind.h"
#include "characters/clothes/Leisure.h"
#include "conversation/Nameless.h"
#include "conversation/TalkAreaTrigger.h"
#include "core/clock/TownClock.h"
#include "core/light/FootShadows.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "motion/script/BoneScriptAnimation.h"
#include "motion/sway/Swaying.h"
#include "props/DeskObjManager.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "world/background/GuestPlace.h"
#include "world/background/LookAbout.h"
#include "world/background/SoldOut.h"
#include "world/background/Startled.h"
#include "world/background/Stroller.h"
#include "world/movers/ObjectMovePoint.h"

namespace {

using art::town::Guest;
using enum BoneScriptAnimation::AnimeID;

constexpr uint32_t kFirstNumber = 5000; // beyond those of the cast
constexpr std::string_view kUniforms[] = {"suit", "chef", "nurse", "smock"}; // keep their colours
constexpr float kGrown = 13, kElder = 40, kOld = 60;                         // years
constexpr float kLane = 1; // metres between the way there and back
constexpr float kKiteSize = 1.5f;
constexpr int kLateness = 20; // minutes: not everybody comes and goes on the hour

// Everything random comes from the number, so a new number changes the whole look. Women over 60
// get curly hair whatever was drawn, and only the first dye is replaced, unless the outfit is a
// uniform.
art::Person LooksOf(const art::Wardrobe& wardrobe, const Guest& guest) {
    art::Person looks = art::Somebody(wardrobe, kFirstNumber + uint32_t(guest.number),
                                      guest.sex == Guest::Woman, guest.age, guest.outfit);
    if (looks.female && guest.age > kOld) looks.hair = "curly";
    if (std::ranges::find(kUniforms, looks.outfit) == std::end(kUniforms))
        looks.dyes[0] = LeisureColorOf(guest.number);
    return looks;
}

// The capsule stands on the figure's origin, since its centre is at half its height. A low guest
// of 1.7 metres gets one of 0.76 * 1.7 = 1.29 metres, moved forward by 0.15.
void AddShape(Object& figure, float height, bool sits) {
    figure.SetLayer(Layer::Player);
    figure.Add<RigidBody>([](RigidBody& body) { body.SetKinematic(true); });
    figure.Add<CapsuleCollider>([&](CapsuleCollider& shape) {
        shape.Radius = 0.25f;
        shape.Height = sits ? 0.76f * height : height;
        shape.Center = {0, shape.Height / 2, sits ? 0.15f : 0};
    });
}

void AddPose(Object& figure, const Guest& guest, BoneScriptAnimation::AnimeID pose) {
    figure.Add<BoneScriptAnimation>([&](BoneScriptAnimation& script) {
        script.animeID = pose;
        script.RotateV = guest.age > kOld ? 17 : 22;
        script.vl = guest.age > kOld ? 0.4f : 0.6f;
    });
    figure.Add<LookAbout>();
}

// Goes round a narrow rectangle. With far = 12 the corners are (0, 0, 12), (-1, 0, 12), (-1, 0, 0)
// and the start again, so the ways there and back lie a metre apart. The corners hang on the root,
// because on the figure they would move along with it.
void AddStroll(Object& root, Object& figure, float far) {
    figure.Add<ObjectMovePoint>([&](ObjectMovePoint& route) {
        for (const Vec3 corner :
             {Vec3{0, 0, far}, Vec3{-kLane, 0, far}, Vec3{-kLane, 0, 0}, Vec3{}})
            route.MovePoints.emplace_back(root.AddChild("Corner", corner));
        route.Loop = route.LookAtNextPoint = true;
        route.TurnRadius = 0.3f;
    });
    figure.Add<Stroller>();
}

// The first case that fits decides: somebody who serves is a keeper at any age. Guests from 13 to
// 39 match none and keep the defaults of Nameless, and those from 40 keep its default title.
void AddWords(Object& figure, const Guest& guest, bool isFemale) {
    figure.Add<Nameless>([&](Nameless& its) {
        its.Voice = VoiceKind(isFemale, int(guest.age));
        if (guest.doing == Guest::Serves) {
            its.Title = "talk.attendant";
            its.Kinds = "keeper";
            its.Occasion = guest.words;
        } else if (guest.age < kGrown) {
            its.Title = "talk.child";
            its.Kinds = "Child";
        } else if (guest.age >= kElder) {
            its.Kinds = guest.age < kOld ? "guest grown elder" : "guest grown elder old";
        }
    });
}

// Scripts neither dance, sit on the ground nor hold an arm up: these keep their clips.
constexpr const char* kDances[] = {"Dancing", "waist_dance", "dance_shecker"};
constexpr const char* kRests[] = {"sit_05", "f02_sit_02", "sit_03TaiikuBoy"};

void AddKite(Object& figure) {
    Animator& animator = *figure.Get<Animator>();
    animator.Play("tako kite flying");
    Object& hand = *animator.Bone(HumanBone::RightHand);
    Object& kite = *AddProp(hand, "Obj/Obj_Tako2");
    DeskObjManager::Instance()->GetObj(&hand, PropType::Obj_Tako2, true, 0, &kite);
    kite.SetLocalScale(Vec3{kKiteSize});
}

// The scripted pastimes go through AddPose and so also get a LookAbout; those that play a clip do
// not. Dances and rests are picked by the number: 7 % 3 = 1 gives "waist_dance".
void PassTime(Object& root, Object& figure, const Guest& guest) {
    Animator& animator = *figure.Get<Animator>();
    switch (guest.doing) {
    case Guest::Stands:
    case Guest::Serves:
        return AddPose(figure, guest, Idle1);
    case Guest::Sits:
        return AddPose(figure, guest, Sit1);
    case Guest::SitsAtTable:
        return AddPose(figure, guest, Sit2);
    case Guest::Strolls:
        AddPose(figure, guest, Walk1);
        return AddStroll(root, figure, guest.far);
    case Guest::FliesKite:
        return AddKite(figure);
    case Guest::Dances:
        animator.Play(kDances[size_t(guest.number) % std::size(kDances)]);
        return;
    case Guest::Sunbathes:
        animator.Play(kRests[size_t(guest.number) % std::size(kRests)]);
        return;
    case Guest::Bathes:
        animator.Play("bath_lay");
        return;
    case Guest::Rides: // as its seat wants it
        return;
    }
}

bool IsOnSeat(const Guest& guest) {
    return guest.doing == Guest::Sits || guest.doing == Guest::SitsAtTable;
}

// The lateness is taken off at both ends. Number 5 has 35 % 20 = 15, so it comes 15 minutes after
// its hour and leaves 15 before. At the most, 19, a stay of one hour still lasts 22 minutes.
void AddPlace(Object& root, Object& figure, const Guest& guest) {
    const int late = guest.number * 7 % kLateness;
    // Sits on the root, which is not switched off here, while the figure is.
    root.Add<GuestPlace>([&](GuestPlace& its) {
        its.Figure = figure;
        its.From = At(guest.from, late);
        its.Until = At(guest.until, -late);
        its.Sits = IsOnSeat(guest);
        its.Rides = guest.doing == Guest::Rides;
        its.RestsOnSundays = guest.days == Guest::NotOnSundays;
        its.Sunbathes = guest.doing == Guest::Sunbathes;
    });
}

} // namespace

void BuildGuest(Object& root, Content& content, const Guest& guest) {
    // Wider than IsOnSeat: sunbathers and bathers need the low shape too, but do not count as
    // sitting for GuestPlace.
    const bool isLow =
        IsOnSeat(guest) || guest.doing == Guest::Sunbathes || guest.doing == Guest::Bathes;
    Object& figure = root.AddChild(guest.age < kGrown ? "Child" : "Guest");
    // Switched off before anything is added, so the figure does not act while it is half built.
    figure.SetActive(false);
    const art::Person looks = LooksOf(content.figures.wardrobe, guest);
    content.figures.Build(figure, looks, Figures::Wearer::NeverChanges);
    LetFigureSway(figure);
    figure.Add<FootShadow>();
    AddShape(figure, looks.height, isLow);
    // Children under 13 get neither Health nor Startled, so code that looks for these must expect
    // them to be missing.
    if (guest.age >= kGrown) {
        figure.Add<Health>().m_Muteki = true;
        figure.Add<Startled>().IsMan = !looks.female;
    }
    PassTime(root, figure, guest);
    // Riders have no Nameless. Those who serve do, and it must be there before SoldOut is added to
    // it below.
    if (guest.doing != Guest::Rides) AddWords(figure, guest, looks.female);
    if (guest.doing == Guest::Serves) {
        TalkAreaTrigger::AddTo(figure);
        SoldOut::AddTo(*figure.Get<Nameless>());
    }
    AddPlace(root, figure, guest);
}

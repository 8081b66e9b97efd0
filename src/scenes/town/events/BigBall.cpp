// The big-ball game on the school's field, and the balls of the basketball club.
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "events/field/BigBallTriggers.h"
#include "events/field/OodamaManager.h"
#include "events/gym/BasketManager.h"
#include "kit/Layers.h"
#include "kit/services/Volumes.h"
#include "props/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

constexpr float kGoalSize = 1.8f; // times as large as it is made
constexpr float kBallMass = 6;    // kilograms
constexpr Vec3 kField{123, 0, 269};
constexpr float kLong = 84, kWide = 52; // metres, between the zones around it
constexpr float kZone = 6;              // metres, their depth
constexpr Vec3 kReturns[] = {{0, 4, 0}, {-9, 4, 5}, {9, 4, -5}}; // from the middle

Object& AddBall(Object& game) {
    Object& ball = *AddProp(game, "Scene/Oodama", kField + Vec3{0, 1, 0});
    ball.tag = kBigBall;
    ball.SetLayer(Layer::LooseProp);
    // Friction and bounce belong to the colliders, so they are set on each one the ball itself
    // carries; mass and drag belong to the body below.
    for (Collider* skin : ball.GetAll<Collider>()) {
        skin->SetFriction(0.8f);
        skin->SetBounce(0.6f);
    }
    ball.Add<RigidBody>([](RigidBody& body) {
        body.SetMass(kBallMass);
        body.SetDrag(0.35f, 0.4f);
    });
    return ball;
}

Object& AddGoal(const TownSite& site, Object& game, const char* path, const std::string& volume,
                SoccerGoalTrigger::GoalAB goal) {
    const Vec3 at = Level(site.Volume(volume).Position());
    // The goal's side of the field's middle decides its turn: with x below 123 it gets 90 degrees,
    // otherwise -90, so goals on opposite sides are turned half a circle apart.
    Object& gate = *AddProp(game, path, at, at.x < kField.x ? 90 : -90);
    gate.SetLocalScale(kGoalSize);
    gate.Add<SoccerGoalTrigger>().goal = goal;
    return gate;
}

// On all four sides.
void CatchBall(Object& game) {
    // The zones begin where the field ends. Along x the middle lies at (84 + 6) / 2 = 45, so a
    // zone 6 deep covers 42 to 48, and 42 is half the field's length. Along z the middle lies at
    // 29, which covers 26 to 32. The two long zones measure 84 + 12 = 96, so they close the
    // corners as well.
    const float x = (kLong + kZone) / 2, z = (kWide + kZone) / 2;
    // The four zones share these three places. They lie 4 metres up, so a ball brought back there
    // drops onto the field.
    std::vector<Ref<Object>> places;
    for (const Vec3 place : kReturns) places.emplace_back(game.AddChild("Return", kField + place));
    for (const auto& [middle, size] : {std::pair{Vec3{x, 1, 0}, Vec3{kZone, 3, kWide}},
                                       {{-x, 1, 0}, {kZone, 3, kWide}},
                                       {{0, 1, z}, {kLong + 2 * kZone, 3, kZone}},
                                       {{0, 1, -z}, {kLong + 2 * kZone, 3, kZone}}})
        AddZone(game, "OodamaLoop", kField + middle, size).Add<OodamaLoop>().ReturnTrm = places;
}

} // namespace

void FitBigBall(const TownSite& site) {
    // The manager gets the basketball's resource, looked up by its path; no ball is placed here.
    site.scene.Add("Basketballs").Add<BasketManager>().BasketBall =
        Game::Instance().resources.Find("Scene/Basketball");
    Object& game = site.scene.Add("Big ball");
    Object& start = site.Volume("OodamaManager.StartTrigger");
    start.Add<OodamaStartTrigger>();
    CatchBall(game);
    // The manager is filled in while it is added. AddBall gives the ball its body before
    // returning, so the Get below finds one, and the goals are listed with A before B.
    game.Add<OodamaManager>([&](OodamaManager& its) {
        using enum SoccerGoalTrigger::GoalAB;
        its.StartTrigger = start;
        its.StartPoint = site.Points("OodamaManager.StartPoint");
        its.Ball = AddBall(game).Get<RigidBody>();
        its.Goals = {AddGoal(site, game, "Scene/GoalA", "SoccerGoalTrigger.A", A),
                     AddGoal(site, game, "Scene/GoalB", "SoccerGoalTrigger.B", B)};
    });
}

/*
 * Works lasers, a swing, bouncing balls or an extra scene, as Atype says. A press comes through
 * Act and a blow through Strike; except for the swing, a press ends in ChangeSwitch, which does
 * the work of the kind and plays the click. The swing goes through SetSwingSpeed instead. Lasers
 * keep their state in the active flag of gobj[0], not in ON, and a blow to them bypasses
 * ChangeSwitch, so it makes no click.
 */
#include "world/switches/SwitchSelectTrigger.h"

#include "actions/combat/ImpulseCollider.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "persistence/texts/Localize.h"
#include "world/movers/AnimeRotate.h"
#include "world/sound/SoundManager.h"

#include <span>

namespace {

constexpr float kButtonWay = 0.1f;

// The old impulse goes first in either case: choosing the fastest speed twice does not add a
// second one, and a slower speed leaves none behind.
void SetThrowing(Object& swing, bool throws) {
    const auto* collider = swing.GetBelow<Collider>();
    if (!collider) return;
    if (auto* impulse = collider->object->Get<ImpulseCollider>()) impulse->Destroy();
    if (throws)
        collider->object->Add<ImpulseCollider>([](ImpulseCollider& swing) {
            swing.AttackerNull = true;
            swing.DamageNum = 0;
        });
}

} // namespace

struct SwitchSelectTrigger::SwingSpeed {
    const char* label;
    bool swingsBack;
    float degrees, speed;
    bool throwsAside = false; // whoever stands in its way
};
const SwitchSelectTrigger::SwingSpeed SwitchSelectTrigger::kSwingSpeeds[] = {
    {"1", true, 45, 0.3f},
    {"2", true, 60, 0.5f},
    {"3", false, 359.9f, -0.7f},
    {"4", false, 359.9f, -1.4f, true}};

// They bar the way again on each visit.
void SwitchSelectTrigger::Enabled() {
    if (!IsLaser()) return;
    isBroken_ = false;
    // Lasers that are off were put out earlier. FlipLasers, rather than SetActive alone, also
    // brings back the button and hides the signs.
    if (!gobj.at(0)->IsOwnActive()) FlipLasers();
}

bool SwitchSelectTrigger::CanAct(const Object& player) const {
    // isBroken_ is set by a blow and cleared in Enabled, so until then the button offers nothing.
    return WorldSwitch::CanAct(player) && !IsLoading() && !isBroken_;
}

void SwitchSelectTrigger::Act(Object&) {
    if (Atype == ActionSwitchType::SwingSpeed) return AskForSpeed();
    // ON changes only afterwards, and not for lasers or dropped balls: the first go by gobj[0],
    // and the second do the same at each press.
    ChangeSwitch(!ON);
    if (IsLaser())
        RestUntilNextVisit();
    else if (Atype != ActionSwitchType::BoundBombMake)
        ON = !ON;
}

// The swing goes one faster, and after the last speed begins anew. Lasers go out for good: whoever
// has not noticed it in the scuffle, and presses their button, would light them again.
void SwitchSelectTrigger::Strike() {
    if (Atype == ActionSwitchType::SwingSpeed)
        return SetSwingSpeed(kSwingSpeeds[(swingSpeed_ + 1) % std::size(kSwingSpeeds)]);
    if (IsLaser()) {
        // A blow to lasers that are off already must not flip them on, but it still breaks the
        // button.
        if (gobj.at(0)->IsOwnActive()) FlipLasers();
        isBroken_ = true;
        return;
    }
    if (!IsLoading()) ChangeSwitch(ON = !ON);
}

void SwitchSelectTrigger::AskForSpeed() {
    std::vector<Answer<SwitchSelectTrigger>> speeds;
    for (const SwingSpeed& speed : kSwingSpeeds)
        speeds.push_back({speed.label, &SwitchSelectTrigger::SetSwingSpeed, speed});
    ShowSentakusi(*this, "SPEED CHANGE", speeds);
}

void SwitchSelectTrigger::ChangeSwitch(bool on) {
    if (IsLaser()) FlipLasers();
    if (Atype == ActionSwitchType::BoundBombMake) DropBalls();
    if (Atype == ActionSwitchType::BoundBallONOFF) gobj.at(0)->SetActive(on);
    if (Atype == ActionSwitchType::PalaceDinner && !IsLoading()) FlipScene();
    SoundManager::PlaySe("FX76");
}

bool SwitchSelectTrigger::IsLaser() const {
    return Atype == ActionSwitchType::Momogumi_1F_Laser ||
           Atype == ActionSwitchType::Momogumi_2F_Laser;
}

// A load that failed counts as over, so the button can be used for another try.
bool SwitchSelectTrigger::IsLoading() const { return async && !async->IsLive && !async->HasFailed; }

void SwitchSelectTrigger::FlipLasers() {
    Object &lasers = *gobj.at(0), &button = *gobj.at(1);
    // The state after this call: lasers that are active now are about to go off. All that follows
    // goes by it.
    const bool areOff = lasers.IsOwnActive();
    lasers.SetActive(!areOff);
    // Relative to where the button is, so the two ways must alternate: up by 0.1 when the lasers
    // go off, down by 0.1 when they come on.
    button.SetLocalPosition(button.LocalPosition() + Vec3{0, areOff ? kButtonWay : -kButtonWay, 0});
    for (const Ref<Object>& sign : std::span(gobj).subspan(2)) {
        sign->SetActive(areOff);
        if (auto* sparks = sign->GetBelow<ParticleSystem>()) sparks->Play();
    }
    if (const Object* mark = button.Parent() ? button.Parent()->Child("Mark") : nullptr)
        for (MeshRenderer* arrow : mark->GetAllBelow<MeshRenderer>(Among::All))
            arrow->SetEnabled(!areOff); // it has been found
    if (areOff) TellWhatIsFree();
}

// The lasers are in another room.
void SwitchSelectTrigger::TellWhatIsFree() const {
    constexpr float kReads = 4; // seconds
    const bool isFirst = Atype == ActionSwitchType::Momogumi_1F_Laser;
    System().messages->MessageAdd(Localize::FindKey(isFirst ? "hideout.corridor" : "hideout.boss"),
                                  kReads);
}

void SwitchSelectTrigger::DropBalls() {
    Game& game = Game::Instance();
    const Object& original = *gobj.at(0);
    for (const Ref<Object>& spout : std::span(gobj).subspan(1)) {
        // Copies are made active one by one, whatever the state of the original.
        Object& ball = game.world.Copy(original, {.position = spout->Position()});
        ball.SetActive(true);
        ball.Get<RigidBody>()->SetVelocity({-1, game.random.Range(-1.f, -0.1f), -1});
        dropped_.push_back(ball);
    }
    // Balls are kept in the order they dropped, so the oldest is in front. With 24 there and three
    // spouts, 27 are cut back to 24. A ball that is gone already only loses its entry.
    for (; dropped_.size() > kMostBalls; dropped_.erase(dropped_.begin()))
        if (dropped_.front()) dropped_.front()->Destroy();
}

void SwitchSelectTrigger::FlipScene() {
    Scenes& scenes = Game::Instance().scenes;
    if (scenes.IsPresent(AddScenes.at(0)))
        scenes.Unload(AddScenes[0]);
    else
        async = scenes.LoadSlowly(AddScenes[0], Scenes::How::Beside);
}

void SwitchSelectTrigger::SetSwingSpeed(const SwingSpeed& chosen) {
    // The index comes from the address, so the argument must be a row of kSwingSpeeds itself and
    // not a copy of one.
    swingSpeed_ = size_t(&chosen - kSwingSpeeds);
    auto* turn = gobj.at(0)->Get<AnimeRotate>();
    if (!turn) return;
    turn->TimeNum = 130;
    turn->reverse = chosen.swingsBack;
    turn->RotateV = chosen.degrees;
    turn->speed = chosen.speed;
    if (!chosen.swingsBack) turn->plus = false;
    SetThrowing(*gobj[0], chosen.throwsAside);
    SoundManager::PlaySe("FX76");
}

/*
 * Sells a new colour for the vehicle that the player drives into the trigger. The price is taken
 * first, then the colour panel opens while the controls are withheld and the camera orbits.
 * Closing the panel refunds an unchanged colour, stores the paint and gives view and controls
 * back. While vehicle_ is set, no second sale can start.
 */
#include "vehicles/fleet/CarColorChange.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "core/messages/Messages.h"
#include "creator/CharaLook.h"
#include "editor/looks/ColorPanel.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Material.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "persistence/texts/Localize.h"
#include "vehicles/VehicleView.h"
#include "vehicles/fleet/CarManager.h"
#include "world/sound/SoundManager.h"

void CarColorChange::TriggerEnter(Collider& other) {
    Object* vehicle = other.object->tag == "Car" ? VehicleOf(*System().m_Character) : nullptr;
    // The collider must belong to the vehicle that the player drives, so other traffic sets
    // nothing off.
    if (vehicle_ || !vehicle || !other.object->IsBelow(*vehicle)) return;
    const auto* info = vehicle->Get<MaterialChangeColorInfo>();
    if (!info || info->m_mate.empty()) return;
    if (System().m_CharacterStatus->Money < price) {
        System().messages->MessageAdd(Localize::FindKey("You dont have enough money"), 3);
        return SoundManager::PlaySe("buis");
    }
    Pay("-￥", -price);
    Ask(*vehicle);
}

// The text takes its number from price, while amount moves the money: at 1000, a minus sign goes
// with -1000.
void CarColorChange::Pay(const char* sign, int amount) const {
    System().messages->MessageAdd(std::string("\n") + sign + std::to_string(price), 3);
    System().MoneyAddPay(amount, true);
}

void CarColorChange::Ask(Object& vehicle) {
    vehicle_ = vehicle;
    if (auto* body = vehicle.Get<RigidBody>()) body->SetVelocity({});
    System().controls->TakeAway(*this);
    // The former mode waits in modeBU until Close puts it back.
    if (auto* view = ViewOfDriver(*System().cameras))
        view->modeBU = std::exchange(view->mode, VehicleCameraController::Orbit);
    // TriggerEnter has made sure that m_mate is not empty. The callbacks hold copies of this
    // pointer, which keep the material alive.
    const std::shared_ptr<Material> paint = vehicle.Get<MaterialChangeColorInfo>()->m_mate[0];
    const Vec4 before = paint->Color("_Color");
    const auto colorOf = [](int number) { return Channels(PaletteColor(number)); };
    ColorPanel::Instance()->Ask(
        "paint.title",
        {.isChosen = [=](int number) { return paint->Color("_Color").Xyz() == colorOf(number); },
         .choose =
             [=](int number) {
                 paint->Set("_Color", Vec4{colorOf(number), 1});
             },
         .reset = [info = Ref(vehicle.Get<MaterialChangeColorInfo>())] { info->SetStartColor(); },
         .onClose =
             [self = Ref(this), paint, before] {
                 // Colours are compared, not clicks: trying another and returning to the first one
                 // counts as unpainted.
                 if (self) self->Close(paint->Color("_Color").Xyz() != before.Xyz());
             }});
}

// Who has only looked gets the money back.
void CarColorChange::Close(bool isPainted) {
    if (!isPainted) Pay("+￥", price);
    if (vehicle_) CarManager::Instance()->SaveColor(*vehicle_);
    vehicle_ = nullptr;
    if (auto* view = ViewOfDriver(*System().cameras)) view->mode = view->modeBU;
    System().controls->GiveBack(*this);
}

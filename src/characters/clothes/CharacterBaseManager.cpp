/*
 * Dresses a character by building a new body from a description and handing it to the object that
 * stays. ChangeCloth, ResetCloth and ChangeMask all end in Dress, which works out the person
 * through PersonIn and then swaps the body in ChangeBody. Touch is the lighter way and exchanges
 * the meshes alone. Looks holds what somebody owns and shows, CharaLooks::Live() holds the choices
 * for those who can be played, and the mind is asked for what is worn now. Saved games hold one
 * number per played character, with -1 for their own clothes.
 */
#include "characters/clothes/CharacterBaseManager.h"

#include "art/people/Somebody.h"
#include "art/people/Wardrobe.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/HeldFace.h"
#include "characters/clothes/Leisure.h"
#include "core/SystemManager.h"
#include "editor/props/ItemEquip.h"
#include "editor/props/PlacedProps.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "kit/characters/OwnParts.h"
#include "kit/characters/items/Inventory.h"
#include "kit/figures/Figures.h"
#include "npc/CharacterAI.h"
#include "persistence/saves/SavedGame.h"
#include "world/effects/HeadMarks.h"

#include <algorithm>

namespace {

constexpr const char *kSaved = "Clothes", *kMask = "Mask/Acce_Mask_A";
constexpr int kOwnClothes = -1;

// What would go with the old body: the size of the head, a bag on the shoulder, a hat and a face
// from the studio, and whatever the hands hold.
class Carried {
public:
    // Everything taken hangs directly on the character while the bodies are exchanged, so that it
    // does not go with the old bones.
    explicit Carried(Object& character) : character_(character), face_(character) {
        if (const Object* head = Head()) headScale_ = head->LocalScale();
        if (const auto* bag = OwnPart<Kaban>(character)) Take(*bag->object);
        for (const auto* hat : OwnParts<ItemEquipHead>(character)) Take(*hat->object);
        for (const auto* effect : OwnParts<HeldEffect>(character)) Take(*effect->object);
        const auto* animator = character.Get<Animator>();
        // The loop ends because Take moves the first child out of the hand each time round.
        for (const HumanBone bone : {HumanBone::LeftHand, HumanBone::RightHand})
            if (const Object* hand = animator ? animator->Bone(bone) : nullptr)
                while (!hand->Children().empty()) Take(*hand->Children().front());
    }
    // Runs once the new body is there, so the head and the bones are looked up afresh. A thing
    // whose bone has no namesake in the new body stays on the character itself.
    ~Carried() {
        if (Object* head = Head(); head && headScale_) head->SetLocalScale(*headScale_);
        for (const auto& [thing, bone] : things_)
            if (Object* its = character_.Below(bone); its && thing)
                thing->SetParent(its, Keep::Local);
        face_.GiveTo(character_);
    }

private:
    // The bone is kept by name, as the object of that name is another one after the change.
    struct Thing {
        Ref<Object> thing;
        std::string bone;
    };
    // The parent's name has to be read before the move, or it would be the character's.
    // Keep::Local leaves the offset as it was under the bone, so the thing sits the same under the
    // new one.
    void Take(Object& thing) {
        things_.push_back({thing, thing.Parent()->name});
        thing.SetParent(&character_, Keep::Local);
    }
    Object* Head() const {
        auto* status = character_.Get<CharacterStatus>();
        return status ? HeadBoneOf(*status) : nullptr;
    }

    Object& character_;
    std::optional<Vec3> headScale_;
    std::vector<Thing> things_;
    const HeldShapes face_;
};

std::optional<Cloth> WornBy(const Object& character) {
    const auto* mind = character.Get<CharacterAI>();
    return mind ? mind->Worn() : std::nullopt;
}

// The member pointer chooses between Own and Shown. Null stands for no Looks, no manager or no
// wardrobe as well as for no outfit found, and the questions below answer that with true.
const art::Outfit* OutfitOf(const Object& who, art::Person Looks::*person) {
    const auto* looks = who.Get<Looks>();
    const auto* tailor = CharacterBaseManager::Instance();
    return looks && tailor && tailor->Wardrobe
               ? tailor->Wardrobe->FindOutfit((looks->*person).outfit)
               : nullptr;
}
const art::Outfit* OutfitOn(const Object& who) { return OutfitOf(who, &Looks::Shown); }

// Tears would run down a helmet.
void ShowEffects(const Object& who) {
    for (const auto* effect : OwnParts<HeldEffect>(who)) effect->object->SetActive(ShowsFace(who));
}

} // namespace

// A head that belongs to the outfit hides the hair even with the hat off, while a hat hides it
// just as long as it is on. An outfit is found through Looks alone, so Looks exists wherever it is
// read here.
bool ShowsHair(const Object& who) {
    const art::Outfit* outfit = OutfitOn(who);
    return !outfit ||
           (outfit->head.empty() && (outfit->hat.empty() || who.Get<Looks>()->Shown.isHatOff));
}

bool ShowsFace(const Object& who) {
    const art::Outfit* outfit = OutfitOn(who);
    return !outfit || !outfit->hidesFace || who.Get<Looks>()->Shown.isHatOff;
}

bool WearsSocks(const Object& who) {
    const art::Outfit* outfit = OutfitOn(who);
    return !outfit || outfit->cut.socks.dye != art::Tint::Skin;
}

// Asks about Own, not Shown: what somebody has on at the moment makes no difference.
bool HasOtherClothes(const Object& who) {
    const art::Outfit* own = OutfitOf(who, &Looks::Own);
    return !own || own->head.empty();
}

bool Wears(const Object& who, std::string_view clothes) {
    const auto* looks = who.Get<Looks>();
    return who.name.find(clothes) != std::string::npos ||
           (looks && looks->Worn.find(clothes) != std::string::npos);
}

// All questions come before Dress, so that a refusal leaves the character untouched.
bool CharacterBaseManager::ChangeCloth(Object& gobj, Cloth cloth) const {
    const auto* status = gobj.Get<CharacterStatus>();
    return status && HasOtherClothes(gobj) && !OutfitOf(cloth, status->Sex).empty() &&
           Dress(gobj, cloth);
}

bool CharacterBaseManager::ResetCloth(Object& gobj) const { return Dress(gobj, {}); }

void CharacterBaseManager::ChangeMask(Object& gobj) const {
    auto* looks = gobj.Get<Looks>();
    if (!looks) return;
    if (const auto chara = PlayedNumber(gobj.Get<CharacterStatus>()->ID)) {
        // Flips between 0 and 1, and any other number becomes 0. For whoever can be played the
        // choice lives here, because Undyed builds them from this look.
        int& mask = CharaLooks::Live()[size_t(*chara)].MaskNum;
        mask = mask == 0;
    } else {
        looks->Own.mask = looks->Own.mask.empty() ? kMask : "";
    }
    // The mask shows once the person is worked out again, so they are dressed anew in what they
    // already wear.
    Dress(gobj, WornBy(gobj));
}

art::Person CharacterBaseManager::PersonIn(std::optional<Cloth> cloth, const Object& gobj) const {
    const Looks& looks = *gobj.Get<Looks>();
    art::Person person = Undyed(cloth, gobj);
    // With an eye colour picked, the dyeing starts from the person's own eye, whatever Undyed has
    // put there.
    if (looks.Dyes.EyeColorNum != CharaLook::kOwn) person.face.eye = looks.Own.face.eye;
    return Dyed(std::move(person), looks.Dyes);
}

// Those whom the player has made keep their colours, hair and glasses in everything.
art::Person CharacterBaseManager::Undyed(std::optional<Cloth> cloth, const Object& gobj) const {
    const auto& who = *gobj.Get<CharacterStatus>();
    const art::Person& own = gobj.Get<Looks>()->Own;
    if (const std::optional<int> chara = PlayedNumber(who.ID)) {
        // A copy, so that working out another outfit does not alter the live choice.
        CharaLook look = CharaLooks::Live()[size_t(*chara)];
        look.Worn = cloth ? int(*cloth) : kOwnClothes;
        return Dressed(*Wardrobe, look, *chara, own);
    }
    if (!cloth) return own;
    art::Person person = art::InOutfit(*Wardrobe, own, OutfitOf(*cloth, who.Sex));
    // The colour follows from the ID, so the same person has the same one whenever they are
    // dressed.
    if (IsForLeisure(*cloth)) person.dyes[0] = LeisureColorOf(who.ID);
    return person;
}

art::Person CharacterBaseManager::PersonOf(const Object& gobj) const {
    return PersonIn(WornBy(gobj), gobj);
}

// Bones stay in place here, which is why nothing needs to be carried over as in ChangeBody.
// Looks::Worn stays as well.
void CharacterBaseManager::Touch(Object& gobj, const art::Person& person) const {
    gobj.Get<Looks>()->Shown = person;
    Object& body = Game::Instance().world.Templates().Add(gobj.name);
    Make(body, person);
    Figures::TakeMeshes(gobj, body);
    body.DestroyNow();
    ShowEffects(gobj);
}

void CharacterBaseManager::ChangeBody(Object& character, const art::Person& person) const {
    // Must come first and must have a name: it gives everything back when the function ends, after
    // the new body is in. A nameless temporary would do so at once.
    const Carried bag(character);
    Object& body = Game::Instance().world.Templates().Add(character.name);
    Make(body, person);
    Figures::ChangeBody(character, body);
    body.DestroyNow();
    ShowEffects(character);
}

bool CharacterBaseManager::Dress(Object& character, std::optional<Cloth> cloth) const {
    auto* looks = character.Get<Looks>();
    if (!looks) return false;
    // Has to be set before PersonIn, which dyes by these Dyes.
    looks->Dyes.Worn = cloth ? int(*cloth) : kOwnClothes; // each outfit has its own
    looks->Shown = PersonIn(cloth, character);
    looks->Worn = looks->Shown.outfit;
    ChangeBody(character, looks->Shown);
    // ChangeBody has returned, so the hat already hangs on the new head and can be fitted to it.
    PlacedProps::FitHat(character);
    // Whoever dresses needs both hands.
    if (auto* inventory = character.Get<Inventory>()) inventory->UnequipCurrentItem();
    return true;
}

void CharacterBaseManager::Save(SavedGame& game) const {
    std::vector<int> picked;
    // The place in the list tells whose clothes they are, and Load reads them back by the same
    // place.
    for (const CharaLook& look : CharaLooks::Live()) picked.push_back(look.Worn);
    SaveClothes(game, picked);
}

void CharacterBaseManager::SaveClothes(SavedGame& game, const std::vector<int>& worn) {
    game.Save(kSaved, worn);
}

std::vector<int> CharacterBaseManager::ClothesIn(SavedGame& game) {
    std::vector<int> worn;
    game.LoadInto(kSaved, worn, [](std::vector<int>& all) {
        // Whatever is outside 0 to kCloths - 1 becomes -1, so that Load casts real clothes alone.
        // A saved -1 comes out as -1.
        for (int& cloth : all)
            if (cloth < 0 || cloth >= kCloths) cloth = kOwnClothes;
    });
    // No damage: earlier games kept what belongs to the pool.
    std::ranges::replace(worn, int(Cloth::Swim), kOwnClothes);
    return worn;
}

void CharacterBaseManager::Load(SavedGame& game) {
    const std::vector<int> worn = ClothesIn(game);
    const auto& played = System().ChangeCharacter;
    // Stops at the shorter of the two lists, and passes over empty places and those in their own
    // clothes. It goes through the mind, as that is what WornBy asks.
    for (size_t i = 0; i < std::min(worn.size(), played.size()); ++i)
        if (worn[i] != kOwnClothes && played[i])
            Ref(played[i]->Get<CharacterAI>())->ChangeCloth(Cloth(worn[i]), false);
}

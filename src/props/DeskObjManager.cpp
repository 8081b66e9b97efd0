/*
 * Makes props and puts them in their place: before the player, in a hand, on the head, before a
 * seat or on another part of the body. GetObj copies the resource of a type, or takes the object
 * it is given, prepares cover, steam and colliders, and lets Place choose the spot. The poses come
 * from a table read in the constructor; a hand that has none borrows the other hand's or gets one
 * made from the prop itself. Types and resource paths share one order, so each can be found from
 * the other.
 */
#include "props/DeskObjManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/Table.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "props/Placing.h"
#include "props/items/ItemManager.h"
#include "world/effects/ParticleManager.h"

namespace {

using Type = PropType;
using Part = Holder::Part;

// A path's place here is the number of its type: PathOf reads it that way and GetObjType turns it
// back. The order must therefore be that of PropType.
constexpr const char* kPaths[] = {
#define PROP(name, path) path,
#include "props/PropTypes.inc"
#undef PROP
};

// One of the words anywhere in the name is enough, and case counts: "Hand" fits "LeftHand" but not
// "lefthand".
bool Has(const Object& object, std::initializer_list<std::string_view> words) {
    return std::ranges::any_of(words,
                               [&](auto word) { return object.name.find(word) != word.npos; });
}

Object* MakeCopy(const Object* trm, Type type) {
    const Object* original = DeskObjManager::OriginalOf(type);
    if (!original) {
        LogError("gobj==null m_type=" + std::string(NameOf(type)));
        return nullptr;
    }
    World& world = Game::Instance().world;
    if (!trm) return &world.Copy(*original);
    return &world.Copy(*original, {.position = trm->Position(), .rotation = trm->LocalRotation()});
}

constexpr Type kCups[] = {Type::CoffeeBlackCup, Type::CaptinoCup,      Type::CafelatteCup,
                          Type::TeaCup,         Type::Hotel_Cafelatte, Type::Hotel_Cappuccino,
                          Type::Hotel_LemonTea};

// All of it is there again, with its lid, wrapper or saucer or without.
void SetCover(Object& prop, bool isCovered) {
    Object* cover = prop.Child("Cover");
    if (!cover) return;
    // Comes before the cover's own state, which it would otherwise overwrite, as the cover is one
    // of the children.
    for (const auto& part : prop.Children()) part->SetActive(true);
    cover->SetActive(isCovered);
}

constexpr Vec3 kWisp{0.4f}; // of the steam over a pot

// One for each marker, however often the prop is prepared. It is as large as the prop.
void LetSteam(Object& prop) {
    auto* effects = ParticleManager::Instance();
    if (!effects) return;
    prop.ForEach([&](Object& part) {
        // The steam hangs below its marker, so a marker with children has been served already.
        if (part.name != "Steam" || !part.IsActive() || !part.Children().empty()) return;
        Object& steam = *effects->MakeParticle(part, ParticleManager::Ptype::Yuge, true, false);
        steam.SetLocalScale(kWisp);
        steam.Get<ParticleSystem>()->Scale = ParticleSystem::Scaling::Hierarchy;
    });
}

void SetTouchable(Object& prop, bool canTouch) {
    for (Collider* collider : prop.GetAllBelow<Collider>(Among::All))
        collider->SetEnabled(canTouch);
}

const Object* Player() {
    const auto* system = SystemManager::Instance();
    return system ? system->m_Character.Get() : nullptr;
}

// A metre ahead of the player, and facing the same way. Boards hang at the height of the eyes.
void PutBeforePlayer(Object& prop, Type type, Object& propsParent) {
    // Needs a player, unlike Player above, which may give null.
    const Object& player = *System().m_Character;
    const Vec3 up{0, type == Type::Obj_Board ? 1.6f : 0, 0};
    prop.SetParent(&propsParent);
    prop.SetPose(player.Position() + player.Forward() + up, player.Rotation());
}

} // namespace

DeskObjManager::DeskObjManager()
    : poses_(std::make_shared<PropPoses>(ReadTable("props-held.tsv"))) {}

Object* DeskObjManager::GetObj(Object* trm, Type m_type, bool ParentSet, int, Object* mobj,
                               Object* mchara, bool NoItem, bool CoverON) {
    // None becomes Bentou before anything is looked up by type.
    if (m_type == Type::None) m_type = Type::Bentou;
    // A given object is prepared again instead of copied. Its type is not read from it, so m_type
    // must fit it.
    Object* prop = mobj ? mobj : MakeCopy(trm, m_type);
    if (!prop) return nullptr;
    if (const auto* items = ItemManager::Instance()) items->Describe(*prop, m_type);
    const bool isInHand = trm && isHand(*trm);
    const bool isCup = std::ranges::find(kCups, m_type) != std::end(kCups);
    SetCover(*prop, CoverON && !(isInHand && isCup)); // nobody drinks with the saucer
    // Comes after SetCover, which can turn markers on or off; those that are off get no steam.
    LetSteam(*prop);
    // Set either way, not just off, so that a prop once held can be touched again when it is put
    // down.
    SetTouchable(*prop, !NoItem && !isInHand);
    // Without ParentSet a copy stays where MakeCopy has put it, and hangs on nothing of trm's.
    if (ParentSet && trm) Place(*prop, m_type, *trm, mchara);
    prop->SetActive(true);
    return prop;
}

void DeskObjManager::Place(Object& prop, Type type, Object& trm, const Object* eater) const {
    if (Has(trm, {"PropsParent"})) return PutBeforePlayer(prop, type, trm);
    prop.SetParent(&trm);
    // The prop now sits at its holder's origin, and stays there if the table has no pose for this
    // part.
    prop.SetLocalPose({}, {});
    const Holder holder(trm);
    // A hand always gets a pose, so it does not depend on the look-up below.
    if (holder.IsHand()) return PutInHand(prop, holder, PoseInHand(prop, type, holder.part));
    const Object* original = OriginalOf(type);
    if (holder.part == Part::Head && original) return PutOnHead(prop, holder, *original);
    const auto pose = poses_->Find(type, holder.part);
    if (!pose) return;
    // At a seat the prop is turned to whoever eats, or to the player where no eater is named.
    if (holder.part == Part::Seat)
        PutBefore(prop, trm, eater ? eater : Player(), *pose);
    else
        PutOnBody(prop, holder, *pose);
}

// The hand's own pose comes first, then the other hand's, mirrored. With neither, the prop is held
// upright: as it is in the right hand, mirrored in the left.
PropPose DeskObjManager::PoseInHand(Object& prop, Type type, Part hand) const {
    if (const auto own = poses_->Find(type, hand)) return *own;
    const bool isLeft = hand == Part::LeftHand;
    const auto other = poses_->Find(type, isLeft ? Part::RightHand : Part::LeftHand);
    if (!other && !isLeft) return Upright(prop);
    return Mirrored(other ? *other : Upright(prop), prop);
}

const char* DeskObjManager::PathOf(Type type) { return kPaths[size_t(type)]; }

const Object* DeskObjManager::OriginalOf(Type type) {
    const std::string path = PathOf(type);
    // An empty path means that the type has no resource, and so no original.
    return path.empty() ? nullptr : Game::Instance().resources.Find(path);
}

// Copies bear the name of their resource.
DeskObjManager::Type DeskObjManager::GetObjType(const Object& gobj) {
    // Without "(Clone)" find gives npos, which min cuts down to the length, so the whole name is
    // taken.
    const std::string_view name(gobj.name.data(),
                                std::min(gobj.name.find("(Clone)"), gobj.name.size()));
    const auto isIts = [&](std::string_view path) {
        // Only what follows the last slash counts: "Tray(Clone)" fits a path that ends in "/Tray".
        // Without a slash, npos + 1 is 0 and the whole path is compared.
        return path.substr(path.rfind('/') + 1) == name;
    };
    const auto* const found = std::ranges::find_if(kPaths, isIts);
    // An unknown name also gives Book, so this answer alone does not prove that the object is one.
    return found == std::end(kPaths) ? Type::Book : Type(found - kPaths);
}

bool DeskObjManager::isTrmLeft(const Object& trm) { return Has(trm, {"Left", "_L", ".L"}); }
bool DeskObjManager::isHand(const Object& trm) { return Has(trm, {"Hand", "wrist", "foot_f"}); }

void DeskObjManager::ShowDanbel(bool bl) {
    if (HideDanberu) HideDanberu->SetActive(bl);
}

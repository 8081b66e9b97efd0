#include "props/DeskObjManager.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"

namespace {

struct Row {
    std::string_view name, path;
};
constexpr Row kCatalogue[] = {
#define PROP(name, path) {#name, path},
#include "props/PropTypes.inc"
#undef PROP
};

bool Has(const Object& object, std::initializer_list<std::string_view> words) {
    return std::ranges::any_of(words,
                               [&](auto word) { return object.name.find(word) != word.npos; });
}

Object* MakeCopy(const Object* trm, PropType type) {
    Game& game = Game::Instance();
    const std::string path(kCatalogue[size_t(type)].path);
    const Object* original = path.empty() ? nullptr : game.resources.Find(path);
    if (!original) {
        LogError("gobj==null m_type=" + std::string(NameOf(type)));
        return nullptr;
    }
    if (!trm) return &game.world.Copy(*original);
    return &game.world.Copy(*original,
                            {.position = trm->Position(), .rotation = trm->LocalRotation()});
}

} // namespace

std::string_view NameOf(PropType type) { return kCatalogue[size_t(type)].name; }

Object* DeskObjManager::GetObj(Object* trm, Type m_type, bool ParentSet, int, Object* mobj, Object*,
                               bool NoItem, bool) {
    if (m_type == Type::None) m_type = Type::Bentou;
    Object* prop = mobj ? mobj : MakeCopy(trm, m_type);
    if (!prop) return nullptr;
    if (auto* collider = prop->Get<Collider>())
        collider->SetEnabled(!NoItem && !(trm && isHand(*trm)));
    if (ParentSet) {
        prop->SetParent(trm);
        prop->SetLocalPose({}, {});
    }
    prop->SetActive(true);
    return prop;
}

bool DeskObjManager::isTrmLeft(const Object& trm) { return Has(trm, {"Left", "_L", ".L"}); }
bool DeskObjManager::isTrmRight(const Object& trm) { return Has(trm, {"Right", "_R", ".R"}); }
bool DeskObjManager::isHand(const Object& trm) { return Has(trm, {"Hand", "wrist", "foot_f"}); }

void DeskObjManager::ShowDanbel(bool bl) {
    if (HideDanberu) HideDanberu->SetActive(bl);
}

void DeskObjManager::WarpDanbel(const Object& trm) {
    if (HideDanberu) HideDanberu->SetPose(trm.Position(), trm.Rotation());
}

void DeskObjManager::WarpDanbelBoku() {
    if (DanberuPosBoku) WarpDanbel(*DanberuPosBoku);
}

/*
 * Keeps the tree of objects and the components on them. The list that an object stands in, its
 * parent's children or its scene's roots, owns it; moving or ending it therefore starts by taking
 * the pointer out with LeaveSiblings. Changes of parent or activity end in Activation::Refresh,
 * while attaching and detaching go through Activation::Renew. The lists components_ and classes_
 * run in parallel and must change together.
 */
#include "engine/objects/Object.h"

#include "engine/Game.h"
#include "engine/objects/Activation.h"
#include "engine/objects/World.h"

#include <algorithm>
#include <stdexcept>

// Needs a Copying that has announced the ids of the whole tree, components included: Tracked
// asserts a new id, and the object reference of each copied component is translated through it.
// The copy starts inactive, unwatched, with a stale pose and without a parent or scene.
Object::Object(const Object& other)
    : Tracked(other), name(other.name), tag(other.tag), classes_(other.classes_),
      position_(other.position_), scale_(other.scale_), rotation_(other.rotation_),
      layer_(other.layer_), isOwnActive_(other.isOwnActive_), feelsTriggers_(other.feelsTriggers_),
      feelsCollisions_(other.feelsCollisions_) {
    components_.reserve(other.components_.size());
    for (const auto& component : other.components_) components_.push_back(component->Copy());
    children_.reserve(other.children_.size());
    for (const auto& child : other.children_) {
        children_.emplace_back(new Object(*child));
        children_.back()->parent_ = this;
    }
}

// The fields are written directly, since a new object is stale already and has no components to
// tell.
Object& Object::AddChild(std::string childName, Vec3 localPosition, Vec3 localAngles) {
    Object& child = *children_.emplace_back(new Object(std::move(childName)));
    child.parent_ = this;
    child.position_ = localPosition;
    child.rotation_ = Turned(localAngles);
    child.layer_ = layer_;
    child.isActive_ = isActive_;
    return child;
}

Object* Object::Child(std::string_view exactName) const {
    const auto found = std::ranges::find_if(
        children_, [&](const auto& child) { return child->name == exactName; });
    return found == children_.end() ? nullptr : found->get();
}

Object* Object::Below(std::string_view exactName) {
    if (name == exactName) return this;
    for (const auto& child : children_)
        if (Object* found = child->Below(exactName)) return found;
    return nullptr;
}

bool Object::IsBelow(const Object& other) const {
    for (const Object* at = this; at; at = at->parent_)
        if (at == &other) return true;
    return false;
}

void Object::SetParent(Object* parent, Keep keep) {
    // IsBelow counts the object itself, so making it its own parent is refused, too.
    if (parent && parent->IsBelow(*this))
        throw std::logic_error("an object cannot stand below itself");
    Scene* scene = nullptr;
    if (!parent) {
        const Object* root = this;
        while (root->parent_) root = root->parent_;
        // A child that becomes a root stays in the scene of its present root.
        scene = root->scene_ ? root->scene_ : &Game::Instance().world.ActiveScene();
    }
    if (parent == parent_ && (parent || scene == scene_)) return;

    // Read before the links change, because the world pose is worked out through parent_.
    const Vec3 position = Position(), size = WorldScale();
    const Quat rotation = Rotation();
    std::unique_ptr<Object> self = LeaveSiblings();
    parent_ = parent;
    scene_ = scene;
    Siblings().push_back(std::move(self));
    PoseChanged();
    if (keep == Keep::World) {
        SetPose(position, rotation);
        // Divides out the new parent's scale: a world size of 6 below a scale of 2 becomes 3.
        // Where the parent's scale is 0 no quotient exists, and 1 is taken.
        const Vec3 above = parent ? parent->WorldScale() : Vec3{1};
        SetLocalScale({above.x ? size.x / above.x : 1, above.y ? size.y / above.y : 1,
                       above.z ? size.z / above.z : 1});
    }
    TellReparented();
    Activation::Refresh(*this);
}

void Object::TellReparented() {
    // Goes by index, as a callback may add components or children and so move the lists in memory.
    ForEach([](Object& o) {
        for (size_t i = 0; i < o.components_.size(); ++i) o.components_[i]->Reparented();
    });
}

std::vector<std::unique_ptr<Object>>& Object::Siblings() const {
    return parent_ ? parent_->children_ : scene_->roots_;
}

// The object must be in the list: the search result is used unchecked. The caller owns what is
// returned and has to put it somewhere, or the object dies with it.
std::unique_ptr<Object> Object::LeaveSiblings() {
    auto& siblings = Siblings();
    // From the back, where those stand that come and go.
    const auto at = std::find_if(siblings.rbegin(), siblings.rend(),
                                 [&](const auto& o) { return o.get() == this; });
    std::unique_ptr<Object> self = std::move(*at);
    // The base of a reverse iterator lies one place further on, so it is advanced first: for the
    // last sibling, at.base() is the end and next(at).base() the sibling itself.
    siblings.erase(std::next(at).base());
    return self;
}

// The index counts without the object itself: of A, B, C, moving A to 1 gives B, A, C. Anything
// too high means the end.
void Object::SetSiblingIndex(size_t index) {
    std::unique_ptr<Object> self = LeaveSiblings();
    auto& siblings = Siblings();
    siblings.insert(siblings.begin() + std::ptrdiff_t(std::min(index, siblings.size())),
                    std::move(self));
}

// Changes this object alone; children keep their layers.
void Object::SetLayer(int layer) {
    assert(layer >= 0 && layer < 32);
    if (layer == layer_) return;
    layer_ = int8_t(layer);
    for (size_t i = 0; i < components_.size(); ++i) components_[i]->LayerChanged();
}

void Object::SetActive(bool active) {
    isOwnActive_ = active;
    Activation::Refresh(*this);
}

bool Object::IsEnding() const { return isEnding_ || (parent_ && parent_->IsEnding()); }

void Object::Destroy(float seconds) { Game::Instance().world.EndAtFrame(*this, seconds); }

void Object::DestroyNow() {
    if (isEnding_) return;
    // Finish runs while the object still stands in its tree; only then does World::Bury take it
    // over.
    Activation::Finish(*this);
    Game::Instance().world.Bury(LeaveSiblings());
}

Component& Object::Attach(std::unique_ptr<Component> component) {
    // Set before Activation hears of the component, so that its callbacks can already use the
    // object.
    component->object = this;
    classes_.push_back(&component->Class());
    Component& added = *components_.emplace_back(std::move(component));
    feelsCollisions_ |= added.Class().feelsCollisions;
    // From now on it meets also what nobody has minded so far.
    if (added.Class().feelsTriggers && !std::exchange(feelsTriggers_, true) && IsActive())
        ForEach([](Object& part) {
            for (size_t i = 0; i < part.components_.size(); ++i)
                part.components_[i]->LayerChanged();
        });
    Activation::Renew();
    Activation::Attached(added);
    return added;
}

void Object::Detach(Component& component) {
    const auto at =
        std::ranges::find_if(components_, [&](const auto& one) { return one.get() == &component; });
    if (at == components_.end()) return;
    std::unique_ptr<Component> gone = std::move(*at);
    // The position is taken from the iterator before the erase below makes that invalid.
    classes_.erase(classes_.begin() + (at - components_.begin()));
    components_.erase(at);
    Activation::Renew();
    // References read as none from here on, but the memory passes to the graves instead of being
    // freed here, so a component may be detached from within its own function.
    gone->Leave();
    Game::Instance().world.componentGraves_.push_back(std::move(gone));
}

int Object::Call(std::string_view function, const std::string& argument) {
    // References are gathered first, because a called function may add or destroy components:
    // those gone are skipped, and new ones are not called.
    std::vector<Ref<Component>> all;
    for (const auto& component : components_) all.emplace_back(*component);
    int answered = 0;
    for (const auto& component : all)
        if (component) answered += component->CallByName(function, argument);
    return answered;
}

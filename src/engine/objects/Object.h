// A thing in the world: a name, a pose, children and components.
#pragma once

#include "engine/objects/Component.h"
#include "math/Rotation.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Scene;

enum class Among { Active, All }; // which objects a look-up considers
enum class Keep { World, Local }; // which pose a new parent leaves as it is
enum class Watcher : uint8_t { Physics = 1, Picture = 2 };

class Object : public Tracked {
public:
    std::string name, tag;

    // Tree.
    Object* Parent() const { return parent_; }
    void SetParent(Object* parent, Keep keep = Keep::World); // none: a root of its scene
    const std::vector<std::unique_ptr<Object>>& Children() const { return children_; }
    Object& AddChild(std::string name, Vec3 localPosition = {}, Vec3 localAngles = {});
    Object* Child(std::string_view exactName) const; // direct children only
    Object* Below(std::string_view exactName);       // depth first, itself too, inactive ones too
    void SetSiblingIndex(size_t index);
    bool IsBelow(const Object& other) const; // or is it

    // Layer, activity, end.
    int Layer() const { return layer_; }
    void SetLayer(int layer);
    bool IsOwnActive() const { return isOwnActive_; }
    bool IsActive() const { return isActive_; } // like all above it
    void SetActive(bool active);
    void Destroy(float seconds = 0); // at the end of the frame, or of a later one
    void DestroyNow();
    bool IsEnding() const; // with something above it, if not by itself

    // Components, in order of attachment; derived types match.
    template <class T> T& Add() { return static_cast<T&>(Attach(std::make_unique<T>())); }
    // The set-up runs before Created, also on an active object.
    template <class T, class F> T& Add(F setUp) {
        auto made = std::make_unique<T>();
        setUp(*made);
        return static_cast<T&>(Attach(std::move(made)));
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }
    template <class T> T* Get() const;
    template <class T> T* GetBelow(Among among = Among::Active) const; // itself first, depth first
    template <class T> T* GetAbove(Among among = Among::Active) const; // itself first
    template <class T> std::vector<T*> GetAll() const;
    template <class T> std::vector<T*> GetAllBelow(Among among = Among::Active) const;
    // Whether a component wants to know who touches it.
    bool FeelsTriggers() const { return feelsTriggers_; }
    bool FeelsCollisions() const { return feelsCollisions_; }
    // Calls the function of every component that lists it; answers how many did.
    int Call(std::string_view function, const std::string& argument = {});

    // Itself and all below it, depth first.
    template <class F> void ForEach(F use) {
        use(*this);
        for (size_t i = 0; i < children_.size(); ++i) children_[i]->ForEach(use);
    }

    // Pose; angles are degrees, read back within 0..360.
    Vec3 LocalPosition() const { return position_; }
    Quat LocalRotation() const { return rotation_; }
    Vec3 LocalAngles() const;
    Vec3 LocalScale() const { return scale_; }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalAngles(Vec3 degrees) { SetLocalRotation(Turned(degrees)); }
    void SetLocalScale(Vec3 scale);
    void SetLocalPose(Vec3 position, Quat rotation);

    Vec3 Position() const { return Matrix()[3].Xyz(); }
    Quat Rotation() const;
    Vec3 Angles() const;
    Vec3 WorldScale() const; // without shear
    const Mat4& Matrix() const;
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void SetAngles(Vec3 degrees) { SetRotation(Turned(degrees)); }
    void SetPose(Vec3 position, Quat rotation);

    Vec3 Right() const { return Rotation() * Vec3{1, 0, 0}; }
    Vec3 Up() const { return Rotation() * Vec3{0, 1, 0}; }
    Vec3 Forward() const { return Rotation() * Vec3{0, 0, 1}; }
    Vec3 ToWorld(Vec3 point) const { return (Matrix() * Vec4{point, 1}).Xyz(); }
    Vec3 ToLocal(Vec3 point) const { return (Inverse(Matrix()) * Vec4{point, 1}).Xyz(); }
    Quat ToWorld(Quat rotation) const; // of something in it
    Quat ToLocal(Quat rotation) const;
    void LookAt(Vec3 point);

    // From now on World::TakeMoved tells of every change of the world pose, and once at the start.
    void Watch(Watcher watcher);

private:
    friend class World;
    friend class Scene;
    friend class Component;
    friend class Activation;

    explicit Object(std::string name) : name(std::move(name)) {}
    Object(const Object& other);

    Component& Attach(std::unique_ptr<Component> component);
    void Detach(Component& component);
    std::vector<std::unique_ptr<Object>>& Siblings() const; // itself among them
    std::unique_ptr<Object> LeaveSiblings();
    template <class T> void AddAllBelow(Among among, std::vector<T*>& to) const;
    template <class T> T* ComponentAt(size_t index) const { // none if it is of another class
        return As<T>(*components_[index], *classes_[index]);
    }
    void PoseChanged();
    void TellReparented();

    Object* parent_ = nullptr;
    Scene* scene_ = nullptr; // of a root
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::vector<const ComponentClass*> classes_; // of the components, which lie all over the memory
    Vec3 position_, scale_{1};
    Quat rotation_;
    mutable Vec3 worldScale_;
    mutable Quat worldRotation_;
    mutable Mat4 matrix_;
    mutable bool isStale_ = true; // then so is everything below
    uint8_t watchers_ = 0, listed_ = 0;
    int8_t layer_ = 0;
    bool isOwnActive_ = true, isActive_ = false, isEnding_ = false;
    bool feelsTriggers_ = false, feelsCollisions_ = false;
};

template <class T> T* Object::Get() const {
    for (size_t i = 0; i < components_.size(); ++i)
        if (T* found = ComponentAt<T>(i)) return found;
    return nullptr;
}

template <class T> T* Object::GetBelow(Among among) const {
    if (among == Among::Active && !isActive_) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_)
        if (T* found = child->GetBelow<T>(among)) return found;
    return nullptr;
}

template <class T> T* Object::GetAbove(Among among) const {
    for (const Object* at = this; at; at = at->parent_)
        if (among == Among::All || at->isActive_)
            if (T* found = at->Get<T>()) return found;
    return nullptr;
}

template <class T> std::vector<T*> Object::GetAll() const {
    std::vector<T*> found;
    for (size_t i = 0; i < components_.size(); ++i)
        if (T* one = ComponentAt<T>(i)) found.push_back(one);
    return found;
}

template <class T> std::vector<T*> Object::GetAllBelow(Among among) const {
    std::vector<T*> found;
    AddAllBelow(among, found);
    return found;
}

template <class T> void Object::AddAllBelow(Among among, std::vector<T*>& to) const {
    if (among == Among::Active && !isActive_) return;
    for (size_t i = 0; i < components_.size(); ++i)
        if (T* one = ComponentAt<T>(i)) to.push_back(one);
    for (const auto& child : children_) child->AddAllBelow(among, to);
}

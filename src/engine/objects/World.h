// Everything that exists: live scenes, objects that survive a change of scene, and templates.
#pragma once

#include "engine/objects/Phase.h"
#include "engine/objects/Scene.h"

#include <exception>
#include <optional>

// Where a copy goes. Without a parent it becomes a root of the active scene.
struct CopyTarget {
    Object* parent = nullptr;
    std::optional<Vec3> position = {};
    std::optional<Quat> rotation = {};
};

class World {
public:
    World();
    World(const World&) = delete;
    void Clear(); // ends everybody, for the end of the game

    // Making.
    Object& Add(std::string name, Vec3 position = {}, Vec3 angles = {}); // in the active scene
    // With children and components. References between them point into the copy.
    Object& Copy(const Object& original, const CopyTarget& target = {});
    Scene& Templates() { return templates_; } // never live

    // Looking; in the order of the hierarchy.
    Object* Find(std::string_view exactName, Among among = Among::Active) const;
    Object* FindTagged(std::string_view tag) const;
    template <class T> T* FindFirst(Among among = Among::Active) const;
    template <class T> std::vector<T*> FindAll(Among among = Among::Active) const;
    template <class F> void ForEachRoot(F use) const {
        for (const auto& scene : scenes_)
            for (size_t i = 0; i < scene->roots_.size(); ++i) use(*scene->roots_[i]);
    }

    // Scenes.
    void GoLive(std::unique_ptr<Scene> scene); // the active one, unless beside another
    void End(Scene& scene);                    // all its objects are destroyed
    Scene& ActiveScene() const { return *active_; }
    Scene* FindScene(std::string_view name) const;
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return scenes_; }
    void KeepThroughScenes(Object& root);

    // Running.
    void RunSteps();
    void RunFrames();
    void RunLateFrames();
    void EndFrame(); // takes away what was destroyed
    void CallEverywhere(std::string_view function, const std::string& argument = {});

    // Calls a component's callback. An exception is logged once for component and callback.
    template <class F>
    static void Guarded(const Component& component, const char* callback, F run) {
        const Id id = component.id(); // it may end itself
        try {
            run();
        } catch (const std::exception& fault) {
            Report(id, component, callback, fault.what());
        }
    }

    // The objects whose pose has changed since the last time, for one who watches them.
    template <class F> void TakeMoved(Watcher watcher, F use) {
        TakeMoved(watcher, use, [](Id) { return false; });
    }
    // Those that can wait are told of next time; until then their pose costs nothing.
    template <class F, class W> void TakeMoved(Watcher watcher, F use, W canWait);

    struct Count {
        size_t objects = 0, components = 0;
    };
    Count CountAll() const;

private:
    friend class Object;
    friend class Component;
    friend class Activation;

    static void Report(Id id, const Component& component, const char* callback, const char* fault);
    std::string NameAround(const Component& component) const;
    template <class F> Object* FirstObject(Among among, F isMeant) const;
    static size_t ListOf(Watcher watcher) { return watcher == Watcher::Physics ? 0 : 1; }
    void ListMoved(Object& object);
    void RunStarts();
    void Begin(Component& component); // joins the phases
    void Leave(Component& component);
    std::vector<Ref<Object>> TakeDue(); // whose end has come
    void BuryEnded(std::vector<std::unique_ptr<Object>>& siblings);
    void Bury(std::unique_ptr<Object> object);
    void EndAtFrame(Object& object, float seconds);

    std::vector<std::unique_ptr<Scene>> scenes_; // the first holds what survives changes
    Scene templates_{"templates"};
    Scene* active_;
    Phase steps_, frames_, lateFrames_;
    std::vector<Ref<Component>> starting_;
    std::vector<Id> moved_[2];
    struct Ending {
        Ref<Object> object;
        double at; // simulated seconds
    };
    std::vector<Ending> ending_;
    std::vector<std::unique_ptr<Object>> graves_;
    std::vector<std::unique_ptr<Component>> componentGraves_;
    uint64_t lastSerial_ = 0;
};

template <class T> T* World::FindFirst(Among among) const {
    for (const auto& scene : scenes_)
        for (const auto& root : scene->roots_)
            if (T* found = root->GetBelow<T>(among)) return found;
    return nullptr;
}

template <class T> std::vector<T*> World::FindAll(Among among) const {
    std::vector<T*> found;
    ForEachRoot([&](const Object& root) { root.AddAllBelow(among, found); });
    return found;
}

template <class F, class W> void World::TakeMoved(Watcher watcher, F use, W canWait) {
    std::vector<Id>& list = moved_[ListOf(watcher)];
    size_t waiting = 0;
    for (size_t i = 0; i < list.size(); ++i) {
        if (canWait(list[i])) {
            list[waiting++] = list[i];
            continue;
        }
        auto* object = static_cast<Object*>(Registry::Instance().Find(list[i]));
        if (!object) continue;
        object->listed_ &= uint8_t(~uint8_t(watcher));
        object->Matrix(); // a stale pose would hide the next change
        use(*object);
    }
    list.resize(waiting);
}

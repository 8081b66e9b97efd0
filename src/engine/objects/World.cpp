/*
 * Holds the scenes with their objects, and carries objects from creation through the phases of a
 * frame to their removal. Begin lines a component up for its start and joins it to the phases its
 * class takes part in; each Run call first does the waiting starts, then its own phase. What is to
 * be destroyed waits in ending_ until EndFrame finishes it, moves it to the graves and frees these
 * last. The first scene in the list is the one for kept objects, and several methods count on its
 * place.
 */
#include "engine/objects/World.h"

#include "engine/Faults.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/Activation.h"

#include <algorithm>
#include <ranges>

Object& Scene::Add(std::string objectName, Vec3 position, Vec3 angles) {
    Object& root = *roots_.emplace_back(new Object(std::move(objectName)));
    root.scene_ = this;
    // In a scene that is still being built, objects stay inactive until GoLive refreshes them.
    root.isActive_ = isLive_;
    root.SetLocalPose(position, Turned(angles));
    return root;
}

// The second scene is active from the start, so Add works before any scene is loaded and what it
// makes does not land among the kept objects.
World::World() {
    scenes_.push_back(std::make_unique<Scene>("kept"));
    scenes_.push_back(std::make_unique<Scene>("empty"));
    for (const auto& scene : scenes_) scene->isLive_ = true;
    active_ = scenes_.back().get();
}

void World::Clear() {
    // What survives scenes goes last, as ever: the others may still need it.
    for (const auto& scene : std::views::reverse(scenes_))
        while (!scene->roots_.empty()) scene->roots_.back()->DestroyNow();
    EndFrame();
}

Object& World::Add(std::string name, Vec3 position, Vec3 angles) {
    return active_->Add(std::move(name), position, angles);
}

Object& World::Copy(const Object& original, const CopyTarget& target) {
    std::unique_ptr<Object> made;
    {
        Copying copying;
        // Announces the whole tree before anything is copied, since a component may refer to one
        // that comes later. The lambda takes itself as an argument in order to recurse.
        const auto announce = [&](const auto& self, const Object& tree) -> void {
            copying.Announce(tree.id());
            for (const auto& component : tree.components_) copying.Announce(component->id());
            for (const auto& child : tree.children_) self(self, *child);
        };
        announce(announce, original);
        made.reset(new Object(original));
    }
    Object& copy = *made;
    copy.name += "(Clone)";
    copy.parent_ = target.parent;
    // Only a root carries its scene; a child has a parent instead. The list that takes the copy
    // must match.
    copy.scene_ = target.parent ? nullptr : active_;
    (target.parent ? target.parent->children_ : active_->roots_).push_back(std::move(made));
    if (target.position) copy.SetPosition(*target.position);
    if (target.rotation) copy.SetRotation(*target.rotation);
    // Comes last, so that the copy has its place and pose when it becomes active.
    Activation::Refresh(copy);
    return copy;
}

// Goes depth first, a parent before its children. Among active objects, an inactive one is skipped
// with all that is below it. Templates are not in scenes_ and are never found.
template <class F> Object* World::FirstObject(Among among, F isMeant) const {
    const auto look = [&](const auto& self, const auto& objects) -> Object* {
        for (const auto& object : objects) {
            if (among == Among::Active && !object->isActive_) continue;
            if (isMeant(*object)) return object.get();
            if (Object* found = self(self, object->children_)) return found;
        }
        return nullptr;
    };
    for (const auto& scene : scenes_)
        if (Object* found = look(look, scene->roots_)) return found;
    return nullptr;
}

Object* World::Find(std::string_view exactName, Among among) const {
    return FirstObject(among, [&](const Object& o) { return o.name == exactName; });
}

Object* World::FindTagged(std::string_view tag) const {
    return FirstObject(Among::Active, [&](const Object& o) { return o.tag == tag; });
}

World::Count World::CountAll() const {
    Count count;
    ForEachRoot([&](Object& root) {
        root.ForEach([&](Object& o) {
            ++count.objects;
            count.components += o.components_.size();
        });
    });
    return count;
}

void World::GoLive(std::unique_ptr<Scene> scene) {
    Scene& live = *scenes_.emplace_back(std::move(scene));
    live.isLive_ = true;
    // What is made meanwhile must not end with a scene that only stands beside the others.
    if (active_ == scenes_.front().get()) active_ = &live;
    // All at once, so that everybody is created before anybody starts.
    std::vector<Ref<Object>> roots;
    // References rather than the list itself, because activation can run code that adds or
    // destroys roots.
    for (const auto& root : live.roots_) roots.emplace_back(*root);
    Activation::RefreshAll(roots);
}

void World::End(Scene& scene) {
    while (!scene.roots_.empty()) scene.roots_.back()->DestroyNow();
    std::erase_if(scenes_, [&](const auto& one) { return one.get() == &scene; });
    // When only the kept scene is left, it becomes the active one for the time being. GoLive
    // recognises this and makes the next scene active.
    if (active_ == &scene) active_ = scenes_.back().get();
}

Scene* World::FindScene(std::string_view name) const {
    const auto found = std::ranges::find(scenes_, name, [](auto& s) { return s->name; });
    return found == scenes_.end() ? nullptr : found->get();
}

void World::KeepThroughScenes(Object& root) {
    // Only a root can move between scenes, so a child is cut loose from its parent first.
    if (root.parent_) root.SetParent(nullptr);
    Scene& kept = *scenes_.front();
    if (root.scene_ == &kept) return;
    // LeaveSiblings hands over ownership, so the object passes from its old list to the kept one
    // without being destroyed. The refresh below matters if it came from a scene that was not
    // live.
    kept.roots_.push_back(root.LeaveSiblings());
    root.scene_ = &kept;
    Activation::Refresh(root);
}

void World::Begin(Component& component) {
    const ComponentClass& info = component.Class();
    // A component that is switched off and on again joins its phases anew but is not started
    // twice.
    if (!component.isStarted_) starting_.emplace_back(component);
    if (info.hasStep) steps_.Join(component);
    if (info.hasFrame) frames_.Join(component);
    if (info.hasLateFrame) lateFrames_.Join(component);
}

void World::Leave(Component& component) {
    const ComponentClass& info = component.Class();
    if (info.hasStep) steps_.Leave(component);
    if (info.hasFrame) frames_.Leave(component);
    if (info.hasLateFrame) lateFrames_.Leave(component);
}

void World::RunStarts() {
    // Started may bring new components to life; they are started in this same call, in a further
    // round.
    while (!starting_.empty()) {
        std::vector<Ref<Component>> now = std::exchange(starting_, {});
        // Has to come before sorting, which looks into each component.
        std::erase_if(now, [](const Ref<Component>& c) { return !c; });
        // By order of class, then by age. Orders 0, -5 and 0 with serials 7, 9 and 3 run as 9, 3,
        // 7.
        std::ranges::stable_sort(now, {}, [](const Ref<Component>& c) {
            return std::pair{c->Class().order, c->serial_};
        });
        for (const Ref<Component>& component : now) {
            // Looked at again right before the call: an earlier start in this round may have ended
            // or stopped this one, and one that was switched off and on is listed twice.
            if (!component || !component->isRunning_ || component->isStarted_) continue;
            // Set before the call, so a start that throws is not tried again.
            component->isStarted_ = true;
            Guarded(*component, "Started", [&] { component->Started(); });
        }
    }
}

void World::RunSteps() {
    RunStarts();
    steps_.Run([](Component& c) { Guarded(c, "Step", [&] { c.Step(); }); });
}

void World::RunFrames() {
    RunStarts();
    frames_.Run([](Component& c) { Guarded(c, "Frame", [&] { c.Frame(); }); });
}

void World::RunLateFrames() {
    RunStarts();
    lateFrames_.Run([](Component& c) { Guarded(c, "LateFrame", [&] { c.LateFrame(); }); });
}

void World::EndAtFrame(Object& object, float seconds) {
    ending_.push_back({object, Game::Instance().time.Now + seconds});
}

std::vector<Ref<Object>> World::TakeDue() {
    // The small allowance keeps rounding from costing a frame: 0.1f is slightly more than 0.1, and
    // an end due at that moment would otherwise be missed.
    const double now = Game::Instance().time.Now + 1e-6;
    // What is still to come moves to the front. With Now at 10, an entry at 12 stays and one at 10
    // is taken.
    const auto due = std::stable_partition(ending_.begin(), ending_.end(),
                                           [&](const Ending& one) { return one.at > now; });
    std::vector<Ref<Object>> objects;
    for (auto one = due; one != ending_.end(); ++one) objects.push_back(one->object);
    ending_.erase(due, ending_.end());
    return objects;
}

void World::EndFrame() {
    // Repeats until nothing is due, because finishing one object can put others on the list with
    // no delay. All that are due are finished before the first of them is taken from its siblings.
    for (std::vector<Ref<Object>> due; !(due = TakeDue()).empty();) {
        for (const auto& object : due)
            if (object) Activation::Finish(*object);
        for (const auto& object : due)
            if (object) BuryEnded(object->Siblings());
    }
    graves_.clear();
    componentGraves_.clear();
}

// All of them at once: thousands that leave one by one would take long.
void World::BuryEnded(std::vector<std::unique_ptr<Object>>& siblings) {
    // Stable, since lookups promise the order of the hierarchy to those that remain.
    const auto ended = std::stable_partition(siblings.begin(), siblings.end(),
                                             [](const auto& one) { return !one->isEnding_; });
    for (auto one = ended; one != siblings.end(); ++one) Bury(std::move(*one));
    siblings.erase(ended, siblings.end());
}

void World::Bury(std::unique_ptr<Object> object) {
    // The whole tree leaves at once, but its memory lasts until the graves are cleared, so
    // pointers held during this frame still point to something.
    object->ForEach([](Object& o) {
        for (const auto& component : o.components_) component->Leave();
        o.Leave();
    });
    graves_.push_back(std::move(object));
}

void World::CallEverywhere(std::string_view function, const std::string& argument) {
    // A call may end components further down the list, so each is checked when its turn comes.
    for (Component* component : FindAll<Component>())
        if (const Ref<Component> self = component) self->CallByName(function, argument);
}

// Whoever watches looks at it anew once it is active again.
void World::ListMoved(Object& object) {
    if (!object.isActive_) return;
    for (const Watcher watcher : {Watcher::Physics, Watcher::Picture}) {
        const uint8_t bit = uint8_t(watcher);
        // However often an object moves, it is listed once for each watcher until TakeMoved clears
        // the bit. The list holds ids, so one that is gone by then is just passed over.
        if (!(object.watchers_ & bit) || (object.listed_ & bit)) continue;
        object.listed_ |= bit;
        moved_[ListOf(watcher)].push_back(object.id());
    }
}

// Also that of an object which has just ended: it lies in its grave until the frame is over.
std::string World::NameAround(const Component& component) const {
    if (component.object) return component.object->name;
    std::string name;
    for (const auto& grave : graves_)
        grave->ForEach([&](const Object& o) {
            for (const auto& one : o.components_)
                if (one.get() == &component) name = o.name;
        });
    return name;
}

void World::Report(Id id, const Component& component, const char* callback, const char* fault) {
    const std::string where = component.Class().name + "::" + callback;
    const std::string who = Game::Instance().world.NameAround(component);
    // The key is made of id and callback, so two components of one class are logged separately.
    // The id was read before the callback ran, which may have ended its component.
    LogErrorOnce(std::to_string(id.Number()) + callback, where + " of " + who + ": " + fault);
    NoteFault(where, {where, fault + (" (" + who + ")")}); // once, whomever else it befalls
}

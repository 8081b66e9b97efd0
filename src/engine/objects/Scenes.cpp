/*
 * Brings scenes from a request by name into the world, and takes them out again. Begin and Unload
 * only note what is wanted; Advance then ends what leaves, builds what comes and lets it go live,
 * in this order. A job holds the scene and the coroutine that fills it, and shares its Loading
 * with the caller, who can read the progress there or hold the scene back.
 */
#include "engine/objects/Scenes.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/World.h"

#include <algorithm>
#include <malloc.h>
#include <optional>

namespace {

constexpr double kLetsGo = 0.3; // seconds: by then the picture holds nothing of the old scene

} // namespace

// The scene stands before the build because members are destroyed in reverse: the coroutine refers
// to the scene and must go first. IsBringing asks IsOver first, since the scene pointer is null
// once the scene has moved into the world.
struct Scenes::Job {
    std::unique_ptr<Scene> scene;
    SceneBuild build;
    How how;
    bool isSlow;
    std::shared_ptr<Loading> loading = std::make_shared<Loading>();
    bool isBuilt = false;
    std::optional<double> givesBackAt = {}; // what its builders and the old scene have left free

    bool IsOver() const { return loading->IsLive || loading->HasFailed; }
    bool IsBringing(std::string_view name) const { return !IsOver() && scene->name == name; }
};

// An exception in the builder is parked in the promise and thrown on from here. A builder with one
// co_yield 0.5f takes two calls: the first returns true at progress 0.5, the second false at 1.
bool SceneBuild::Go() {
    if (!handle_.done()) handle_.resume();
    if (handle_.promise().fault) std::rethrow_exception(handle_.promise().fault);
    return !handle_.done();
}

Scenes::Scenes(World& world) : world_(world) {}
Scenes::~Scenes() = default;

std::vector<std::string> Scenes::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, builder] : builders_) names.push_back(name);
    return names;
}

std::shared_ptr<Loading> Scenes::Begin(std::string_view name, How how, bool isSlow) {
    const auto builder = builders_.find(name);
    if (builder == builders_.end()) {
        LogWarningOnce("scene " + std::string(name), "no scene " + std::string(name));
        auto failed = std::make_shared<Loading>();
        failed->HasFailed = true;
        failed->Fault = "no scene " + std::string(name);
        return failed;
    }
    std::unique_ptr<Scene> scene = std::make_unique<Scene>(std::string(name));
    // The coroutine suspends at its start, so nothing of the builder's body runs before the first
    // Go.
    SceneBuild build = builder->second(*scene);
    jobs_.push_back(std::make_unique<Job>(Job{std::move(scene), std::move(build), how, isSlow}));
    return jobs_.back()->loading;
}

void Scenes::Unload(std::string_view name) {
    leaving_.emplace_back(name);
    for (const auto& job : jobs_)
        if (job->IsBringing(name)) job->loading->HasFailed = true;
}

bool Scenes::IsPresent(std::string_view name) const {
    if (world_.FindScene(name) && std::ranges::find(leaving_, name) == leaving_.end()) return true;
    return std::ranges::any_of(jobs_, [&](const auto& job) { return job->IsBringing(name); });
}

void Scenes::Advance() {
    // The list is emptied first, so names added while a scene ends wait for the next call.
    for (const std::string& name : std::exchange(leaving_, {}))
        if (Scene* scene = world_.FindScene(name)) world_.End(*scene);

    // By index, because going live can run code that loads another scene and so lengthens jobs_.
    // The Job itself lies behind a pointer and does not move.
    for (size_t i = 0; i < jobs_.size(); ++i) {
        Job& job = *jobs_[i];
        if (!job.IsOver()) Build(job);
        if (!job.IsOver() && job.isBuilt && job.loading->MayGoLive) GoLive(job);
        if (job.givesBackAt && *job.givesBackAt < Game::Instance().time.RealNow) {
            job.givesBackAt.reset();
            malloc_trim(0);
        }
    }
    std::erase_if(jobs_, [](const auto& job) { return job->IsOver() && !job->givesBackAt; });
}

void Scenes::Build(Job& job) {
    try {
        // A slow job gets one stretch a call, others run to the end. A job that is built but held
        // back passes through unchanged.
        do {
            if (!job.isBuilt) job.isBuilt = !job.build.Go();
        } while (!job.isBuilt && !job.isSlow);
        job.loading->Progress = job.build.Progress();
    } catch (const std::exception& fault) {
        LogError("scene " + job.scene->name + ": " + fault.what());
        job.loading->HasFailed = true;
        job.loading->Fault = fault.what();
    }
}

void Scenes::GoLive(Job& job) {
    if (job.how == How::Instead) EndAll();
    // Set before the scene is moved out, so that IsPresent, if asked during activation, does not
    // reach for it.
    job.loading->IsLive = true;
    world_.GoLive(std::move(job.scene));
    if (job.how == How::Instead) job.givesBackAt = Game::Instance().time.RealNow + kLetsGo;
}

// With them goes what was to stand beside them.
void Scenes::EndAll() {
    while (world_.Scenes().size() > 1) world_.End(*world_.Scenes().back());
    for (const auto& job : jobs_)
        if (job->how == How::Beside && !job->IsOver()) job->loading->HasFailed = true;
}

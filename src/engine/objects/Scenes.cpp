#include "engine/objects/Scenes.h"

#include "engine/Log.h"
#include "engine/objects/World.h"

#include <algorithm>

struct Scenes::Job {
    std::unique_ptr<Scene> scene;
    SceneBuild build;
    How how;
    bool isSlow;
    std::shared_ptr<Loading> loading = std::make_shared<Loading>();
    bool isBuilt = false;
};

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
        return failed;
    }
    std::unique_ptr<Scene> scene = std::make_unique<Scene>(std::string(name));
    SceneBuild build = builder->second(*scene);
    jobs_.push_back(std::make_unique<Job>(Job{std::move(scene), std::move(build), how, isSlow}));
    return jobs_.back()->loading;
}

void Scenes::Unload(std::string_view name) { leaving_.emplace_back(name); }

void Scenes::Advance() {
    for (const std::string& name : std::exchange(leaving_, {}))
        if (Scene* scene = world_.FindScene(name)) world_.End(*scene);

    for (size_t i = 0; i < jobs_.size(); ++i) {
        Job& job = *jobs_[i];
        try {
            do {
                if (!job.isBuilt) job.isBuilt = !job.build.Go();
            } while (!job.isBuilt && !job.isSlow);
        } catch (const std::exception& fault) {
            LogError("scene " + job.scene->name + ": " + fault.what());
            job.loading->HasFailed = true;
            continue;
        }
        job.loading->Progress = job.build.Progress();
        if (job.isBuilt && job.loading->MayGoLive) GoLive(job);
    }
    std::erase_if(jobs_,
                  [](const auto& job) { return job->loading->IsLive || job->loading->HasFailed; });
}

void Scenes::GoLive(Job& job) {
    if (job.how == How::Instead)
        while (world_.Scenes().size() > 1) world_.End(*world_.Scenes().back());
    world_.GoLive(std::move(job.scene));
    job.loading->IsLive = true;
}

// Scenes by name, built by code: at once, or a stretch a frame behind a progress bar.
//   SceneBuild Street(Scene& scene) { AddGround(scene); co_yield 0.5f; AddPeople(scene); }
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Scene;
class World;

class SceneBuild {
public:
    struct promise_type {
        float progress = 0;
        std::exception_ptr fault;
        SceneBuild get_return_object() {
            return SceneBuild(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        std::suspend_always yield_value(float done) {
            progress = done;
            return {};
        }
        void return_void() { progress = 1; }
        void unhandled_exception() { fault = std::current_exception(); }
    };
    SceneBuild(SceneBuild&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
    ~SceneBuild() {
        if (handle_) handle_.destroy();
    }
    bool Go(); // builds the next stretch; false when all is built
    float Progress() const { return handle_.promise().progress; }

private:
    explicit SceneBuild(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
    std::coroutine_handle<promise_type> handle_;
};

// A scene on its way. It goes live in the frame after it is complete, once it may.
struct Loading {
    float Progress = 0;
    bool MayGoLive = true;
    bool IsLive = false;
    bool HasFailed = false; // or was called off
    std::string Fault;
};

class Scenes {
public:
    using Builder = std::function<SceneBuild(Scene&)>;
    enum class How { Instead, Beside }; // of the scenes that are there; kept objects always stay

    explicit Scenes(World& world);
    ~Scenes();
    void Register(std::string name, Builder builder) { builders_[name] = std::move(builder); }
    bool Knows(std::string_view name) const { return builders_.contains(name); }
    std::vector<std::string> Names() const;

    // Both take effect at the end of the frame, or of one to come. An unknown name is logged and
    // changes nothing.
    void Load(std::string_view name, How how = How::Instead) { Begin(name, how, false); }
    std::shared_ptr<Loading> LoadSlowly(std::string_view name, How how = How::Instead) {
        return Begin(name, how, true);
    }
    void Unload(std::string_view name);          // one that is on its way is called off
    bool IsPresent(std::string_view name) const; // or on its way

    void Advance(); // once a frame, when nobody is being called

private:
    struct Job;
    std::shared_ptr<Loading> Begin(std::string_view name, How how, bool isSlow);
    static void Build(Job& job);
    void GoLive(Job& job);
    void EndAll();

    World& world_;
    std::map<std::string, Builder, std::less<>> builders_;
    std::vector<std::unique_ptr<Job>> jobs_;
    std::vector<std::string> leaving_;
};

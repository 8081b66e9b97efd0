// Work that waits in the middle: a coroutine that belongs to a component.
//   Routine Spawner::Spawn() { while (true) { Add(); co_await Seconds(0.1f); } }
#pragma once

#include <coroutine>
#include <exception>
#include <utility>

struct Seconds {
    explicit Seconds(float value) : value(value) {}
    float value; // simulated
};
struct RealSeconds {
    explicit RealSeconds(float value) : value(value) {}
    float value;
};
struct NextFrame {};

class Routine {
public:
    struct Wait {
        enum Kind { Frame, Simulated, Real } kind = Frame;
        float seconds = 0;
    };
    struct promise_type {
        Wait wait;
        std::exception_ptr fault;

        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        std::suspend_always await_transform(Seconds s) { return Pause({Wait::Simulated, s.value}); }
        std::suspend_always await_transform(RealSeconds s) { return Pause({Wait::Real, s.value}); }
        std::suspend_always await_transform(NextFrame) { return Pause({Wait::Frame}); }
        void return_void() {}
        void unhandled_exception() { fault = std::current_exception(); }

    private:
        std::suspend_always Pause(Wait next) {
            wait = next;
            return {};
        }
    };

    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine() {
        if (handle_) handle_.destroy();
    }
    void Resume(); // up to the next wait; throws what the routine throws
    bool IsDone() const { return handle_.done(); }
    const Wait& NextWait() const { return handle_.promise().wait; }

private:
    explicit Routine(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
    std::coroutine_handle<promise_type> handle_;
};

// Tells one started routine from all others; none when default-made.
struct RoutineHandle {
    unsigned long number = 0;
};

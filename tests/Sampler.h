// Tells what a stretch of the program has been busy with: it looks twice a millisecond where the
// calling thread is.
#pragma once

#include <algorithm>
#include <array>
#include <atomic>
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <ctime>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <map>
#include <string>
#include <sys/syscall.h>
#include <unistd.h>
#include <vector>

class Sampler {
public:
    Sampler() {
        ReadNames();
        void* first[4];
        backtrace(first, 4); // loads what it needs, which a signal must not
        struct sigaction look {};
        look.sa_handler = [](int) { Look(); };
        look.sa_flags = SA_RESTART;
        sigaction(SIGPROF, &look, nullptr);
        sigevent event{};
        event.sigev_notify = SIGEV_THREAD_ID;
        event.sigev_signo = SIGPROF;
        event._sigev_un._tid = int(syscall(SYS_gettid));
        timer_create(CLOCK_MONOTONIC, &event, &timer_);
        const itimerspec beat{{0, kEvery}, {0, kEvery}};
        timer_settime(timer_, 0, &beat, nullptr);
    }
    ~Sampler() { timer_delete(timer_); }
    Sampler(const Sampler&) = delete;

    void Begin() {
        count_ = 0;
        isOn_ = true;
    }
    void End() { isOn_ = false; }
    // How long it was seen at work. Clocks also count while a virtual machine stands still.
    double Milliseconds() const { return double(count_ + 1) * kEvery * 1e-6; }

    // The way down through the calls as long as most of the time was spent there, and where it
    // went from there, in percent.
    std::string Cause() const {
        std::vector<const Stack*> left;
        for (size_t i = 0; i < count_; ++i) left.push_back(&stacks_[i]);
        std::string way;
        for (size_t depth = 0;; ++depth) {
            Calls calls;
            for (const Stack* one : left)
                if (depth < one->size) calls[NameOf(one->at[one->size - 1 - depth])].push_back(one);
            const auto next = std::ranges::max_element(calls, {}, CountOf);
            if (next == calls.end() || next->first.starts_with("Sampler::")) return way;
            if (next->second.size() * 2 < count_) return way + Shares(calls);
            if (next->first == "Game::Advance")
                way.clear();
            else if (!next->first.empty())
                way += next->first + " > ";
            left = next->second;
        }
    }

private:
    static constexpr long kEvery = 500'000; // nanoseconds

    struct Stack {
        std::array<void*, 64> at;
        size_t size;
    };
    using Calls = std::map<std::string, std::vector<const Stack*>>;
    static size_t CountOf(const Calls::value_type& call) { return call.second.size(); }
    static std::string Shares(const Calls& calls) {
        std::vector<std::pair<size_t, std::string>> all;
        for (const auto& call : calls) all.emplace_back(CountOf(call), call.first);
        std::ranges::sort(all, std::greater());
        std::string text;
        for (size_t i = 0; i < std::min<size_t>(all.size(), 4); ++i)
            text += std::to_string(all[i].first * 100 / count_) + " % " + all[i].second + "  ";
        return text;
    }
    static void Look() {
        if (!isOn_ || count_ == stacks_.size()) return;
        Stack& stack = stacks_[count_];
        stack.size = size_t(backtrace(stack.at.data(), int(stack.at.size())));
        count_ = count_ + 1;
    }

    // The program's own functions are in no table that dladdr reads.
    void ReadNames() {
        FILE* list = popen("nm -C --defined-only /proc/$PPID/exe", "r");
        if (!list) return;
        char line[4096];
        while (fgets(line, sizeof line, list)) {
            const std::string text = line;
            if (text.size() > 20 && (text[17] == 't' || text[17] == 'T' || text[17] == 'W'))
                names_[std::stoull(text, nullptr, 16)] = Short(text.substr(19, text.size() - 20));
        }
        pclose(list);
    }
    static std::string Short(const std::string& name) { return name.substr(0, name.find('(', 1)); }
    std::string NameOf(void* at) const {
        Dl_info info{};
        if (!dladdr(at, &info)) return "";
        const auto offset = uint64_t(at) - uint64_t(info.dli_fbase);
        Dl_info own{};
        dladdr(reinterpret_cast<void*>(&Sampler::Look), &own);
        if (info.dli_fbase != own.dli_fbase) {
            int fault = 0;
            char* plain = info.dli_sname
                              ? abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &fault)
                              : nullptr;
            const std::string name = plain ? Short(plain) : "";
            std::free(plain);
            return name;
        }
        const auto after = names_.upper_bound(offset);
        return after == names_.begin() ? "" : std::prev(after)->second;
    }

    static inline std::array<Stack, 400> stacks_;
    static inline volatile size_t count_ = 0;
    static inline volatile bool isOn_ = false;
    std::map<uint64_t, std::string> names_;
    timer_t timer_{};
};

/*
 * Spreads the indexes 0 to count - 1 over several threads; each draws the next free one from a
 * shared counter, so slow items do not hold up the rest.
 */
#include "art/InParallel.h"

#include <atomic>
#include <future>
#include <thread>
#include <vector>

namespace art {

void InParallel(size_t count, int threads, const std::function<void(size_t)>& work) {
    if (threads < 1) threads = int(std::max(1u, std::thread::hardware_concurrency()));
    std::atomic<size_t> next{0};
    std::vector<std::future<void>> pool;
    for (int i = 0; i < threads; ++i)
        pool.push_back(std::async(std::launch::async, [&] {
            for (size_t k; (k = next++) < count;) work(k);
        }));
    // Waits for each thread and rethrows what work threw there.
    for (auto& one : pool) one.get();
}

} // namespace art

/*
 * Times writing to a store that lives in a fresh temporary folder: one changing number for each
 * round, or a whole list of people together. The folder and the store belong to one guard object,
 * which removes both at the end.
 */
#include "engine/store/Store.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

namespace {

class DiskStore {
public:
    Store& operator*() { return *store_; }
    DiskStore() {
        std::string name = std::filesystem::temp_directory_path() / "saves-XXXXXX";
        // Writes the final letters over the X's in name itself, so it needs a string that can be
        // changed.
        folder_ = mkdtemp(name.data());
        store_ = std::make_unique<Store>(folder_);
    }
    ~DiskStore() {
        // The store goes first, while its folder is still there.
        store_.reset();
        std::filesystem::remove_all(folder_);
    }

private:
    std::filesystem::path folder_;
    std::unique_ptr<Store> store_;
};

void SavingOneSetting(benchmark::State& state) {
    DiskStore store;
    int volume = 0;
    // Counts up, so that no round saves the value that is there already.
    for (auto _ : state) (*store).Save("volume", ++volume);
}
BENCHMARK(SavingOneSetting)->Unit(benchmark::kMicrosecond);

// 260 people with 40 values each.
void SavingTheGame(benchmark::State& state) {
    DiskStore store;
    SavedValue::List person(40, 1.5f);
    for (auto _ : state)
        (*store).SaveTogether([&] {
            SavedValues people = (*store).File("people");
            for (int i = 0; i < 260; ++i) people.Save(std::to_string(i), person);
        });
}
BENCHMARK(SavingTheGame)->Unit(benchmark::kMillisecond);

} // namespace

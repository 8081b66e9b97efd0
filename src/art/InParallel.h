#pragma once

#include <functional>

namespace art {

// Does the work for each number below the count. No threads: one for each core. What the work
// throws comes out here.
void InParallel(size_t count, int threads, const std::function<void(size_t)>& work);

} // namespace art

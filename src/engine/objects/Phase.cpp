/*
 * Keeps members sorted so that Run can simply walk through them. Join and Leave may come during a
 * run, so they never resize members_: newcomers wait in joining_, and leavers leave a gap. TakeIn
 * applies both when the next run starts.
 */
#include "engine/objects/Phase.h"

#include "engine/objects/Component.h"

#include <algorithm>

Phase::Member* Phase::Find(const Member& wanted) {
    const auto at = std::ranges::lower_bound(members_, wanted, IsBefore);
    return at != members_.end() && !IsBefore(wanted, *at) ? &*at : nullptr;
}

void Phase::Join(Component& component) {
    const Member member{component.Class().order, component.Serial(), &component};
    // Whoever left and returns before TakeIn still has a gap here; filling it avoids a second
    // entry.
    if (Member* former = Find(member))
        former->component = &component;
    else
        joining_.push_back(member);
}

void Phase::Leave(const Component& component) {
    const uint64_t serial = component.Serial();
    if (Member* member = Find({component.Class().order, serial, nullptr})) {
        member->component = nullptr;
        hasGaps_ = true;
    } else {
        std::erase_if(joining_, [&](const Member& m) { return m.serial == serial; });
    }
}

void Phase::TakeIn() {
    if (hasGaps_) std::erase_if(members_, [](const Member& m) { return !m.component; });
    hasGaps_ = false;
    if (joining_.empty()) return;
    std::ranges::sort(joining_, IsBefore);
    const auto middle = std::ptrdiff_t(members_.size());
    members_.insert(members_.end(), joining_.begin(), joining_.end());
    // Both parts are sorted already, so merging them is enough.
    std::inplace_merge(members_.begin(), members_.begin() + middle, members_.end(), IsBefore);
    joining_.clear();
}

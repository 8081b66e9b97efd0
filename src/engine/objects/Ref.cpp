/*
 * Hands out places in the registry and takes them back. Release raises the generation, so old ids
 * no longer match: {5, 1} finds nothing once place 5 has reached 2.
 */
#include "engine/objects/Ref.h"

Id Registry::Reserve() {
    if (free_.empty()) {
        slots_.emplace_back();
        return {uint32_t(slots_.size() - 1), 1};
    }
    const uint32_t index = free_.back();
    free_.pop_back();
    return {index, slots_[index].generation};
}

void Registry::Release(Id id) {
    slots_[id.index].owner = nullptr;
    ++slots_[id.index].generation;
    free_.push_back(id.index);
}

void Copying::Announce(Id original) {
    originals_.push_back(original);
    // Reserved before the slot is looked up, since Reserve may move slots_.
    const Id twin = Registry::Instance().Reserve();
    Registry::Instance().slots_[original.index].twin = twin;
}

Copying::~Copying() {
    for (const Id id : originals_) Registry::Instance().slots_[id.index].twin = {};
    isOn_ = false;
}

void Tracked::Leave() {
    if (id_) Registry::Instance().Release(std::exchange(id_, {}));
}

/*
 * Lets code handle settings of different types alike: each Option points to a member of Settings,
 * and WithMember hands that pointer to a generic function. Loading, saving, comparing and stepping
 * are all built on this. Numbers, switches and enums pass through float on their way to and from
 * the window.
 */
#include "persistence/settings/Option.h"

#include "engine/store/Store.h"
#include "engine/web/Web.h"
#include "math/Numbers.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <cctype>

namespace {

// For a button, which has no member, `use` is not called at all. Callers therefore set their
// result beforehand: IsSame starts with true, Number with 0.
template <class F> void WithMember(const Option& option, F use) {
    std::visit(
        [&]<class M>(M member) {
            if constexpr (std::is_member_pointer_v<M>) use(member);
        },
        option.member);
}

SavedValues PlaceOf(const Option& option, Store& store) {
    if (option.kept == Option::Kept::AsKey) return store;
    return store.File(option.kept == Option::Kept::InFile ? "SystemSave.txt"
                                                          : "MemorySaveModel.txt");
}

} // namespace

bool Option::IsValid(const Settings& settings) const {
    if (const auto* words = std::get_if<std::string Settings::*>(&member))
        return *words != &Settings::ReportHost || IsHostName(settings.**words);
    // Only the two ends are checked, so a value between two steps is valid. Texts other than
    // ReportHost have no steps and pass.
    const float number = Number(settings);
    return steps.values.empty() ||
           (number >= steps.values.front() && number <= steps.values.back());
}

bool Option::IsSame(const Settings& one, const Settings& other) const {
    bool isSame = true;
    WithMember(*this, [&](auto field) { isSame = one.*field == other.*field; });
    return isSame;
}

void Option::Copy(const Settings& from, Settings& to) const {
    WithMember(*this, [&](auto field) { to.*field = from.*field; });
}

bool Option::IsStored(Store& store) const { return IsStorable() && PlaceOf(*this, store).Has(tag); }

bool Option::Load(Store& store, Settings& into) const {
    if (!IsStored(store)) return true;
    // Reading goes into a copy, so a value that is damaged or out of range never reaches `into`.
    Settings read = into;
    bool isRead = false;
    WithMember(*this,
               [&](auto field) { isRead = PlaceOf(*this, store).LoadInto(tag, read.*field); });
    if (!isRead || !IsValid(read)) return false;
    Copy(read, into);
    return true;
}

void Option::Save(Store& store, const Settings& from) const {
    if (!IsStorable()) return;
    WithMember(*this, [&](auto field) { PlaceOf(*this, store).Save(tag, from.*field); });
}

void Option::SetAside(Store& store) const { PlaceOf(*this, store).SetAside(tag); }

float Option::Number(const Settings& settings) const {
    float number = 0;
    WithMember(*this, [&]<class T>(T Settings::*field) {
        if constexpr (std::is_scalar_v<T>) number = float(settings.*field);
    });
    return number;
}

std::optional<float> Option::Next(const Settings& settings, int direction) const {
    const std::vector<float>& all = steps.values;
    const float now = Number(settings);
    // Works for values between the steps, too. With 50, 70, 100 and a current 80, going up finds
    // index 2, which is 100, and going down finds index 1, which is 70.
    const auto index = direction > 0 ? std::ranges::upper_bound(all, now) - all.begin()
                                     : std::ranges::lower_bound(all, now) - all.begin() - 1;
    // With nine values, index -1 becomes 8 and index 9 becomes 0.
    if (steps.isRound) return all[size_t(index + std::ssize(all)) % all.size()];
    if (index < 0 || index >= std::ssize(all)) return {};
    const float next = all[size_t(index)];
    if (direction > 0 && steps.most && next > steps.most(settings)) return {};
    return next;
}

void Option::Choose(Settings& settings, float number) const {
    WithMember(*this, [&]<class T>(T Settings::*field) {
        if constexpr (std::is_scalar_v<T>) settings.*field = T(number);
    });
    if (rules.then) rules.then(settings);
}

std::string Option::Shown(const Settings& settings) const {
    const float number = Number(settings);
    // Names are looked up by the number itself, so such steps must count 0, 1, 2 and so on; at()
    // throws beyond the last name.
    if (steps.names.empty()) return TextOf(number) + steps.unit;
    return Localize::FindKey(steps.names.at(size_t(number))) + (steps.detail ? steps.detail() : "");
}

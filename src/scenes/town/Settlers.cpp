#include "scenes/town/Settlers.h"

#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/population/Population.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "scenes/Content.h"
#include "scenes/People.h"
#include "scenes/town/TownSite.h"

#include <algorithm>
#include <ranges>

namespace {

using Group = Ref<Object> Population::*;

constexpr struct {
    std::string_view slots;
    Group group;
} kGroups[] = {
    {"Teacher_", &Population::CharacterTeachers},
    {"Clerks", &Population::CharacterClerks},
    {"Polices", &Population::CharacterPolices},
    {"MobOthers", &Population::CharacterPasserby},
    {"MobResources", &Population::CharacterPasserby},
    {"ScenePriest", &Population::CharacterPasserby},
    {"Farm", &Population::CharacterPasserby},
    {"Castle", &Population::CharacterPasserby},
    {"Kinder", &Population::CharacterPasserby},
    {"Fire", &Population::CharacterPasserby},
};

bool IsPupil(const CastMember& who) { return who.slot.starts_with("Students"); }

// None for those who come with events, and for pupils on leave.
Group GroupOf(const CastMember& who) {
    if (IsPupil(who) && who.hiddenFrom == 0) return {};
    if (IsPupil(who))
        return who.record.Sex == 1 ? &Population::CharacterGirls : &Population::CharacterBoys;
    if (who.day.starts_with("Sensei")) return &Population::CharacterTeachers;
    const auto found = std::ranges::find_if(
        kGroups, [&](const auto& each) { return who.slot.starts_with(each.slots); });
    return found == std::end(kGroups) ? Group{} : found->group;
}

const Object& StartOf(const TownSite& site, const CastMember& who) {
    return who.post.empty() ? site.Home(who.home) : site.Point(who.post);
}

// Of 32 in class 2-1: "class_2_1.15".
std::string SeatOf(const CharacterRecord& pupil) {
    constexpr int seats = 16;
    return "class_" + std::to_string(pupil.ClassRoom / 10) + "_" +
           std::to_string(pupil.ClassRoom % 10) + "." + std::to_string((pupil.ID - 1) % seats);
}

} // namespace

void GiveHome(const TownSite& site, Object& person, const CastMember& who) {
    auto& status = *person.Get<CharacterStatus>();
    if (!who.home.empty()) status.HomePoint = site.Home(who.home);
    if (!who.post.empty()) status.DefaultPoint = site.Point(who.post);
    if (who.record.ClassRoom) status.MySeat = site.Seat(SeatOf(who.record));
}

Settlers::Settlers(const TownSite& site) : site_(site) {
    for (const CastMember& who : site.content.cast.All() | std::views::reverse)
        if (GroupOf(who)) waiting_.push_back(&who);
}

void Settlers::Settle(std::chrono::milliseconds longest) {
    const auto end = std::chrono::steady_clock::now() + longest;
    do SettleOne();
    while (AreComing() && std::chrono::steady_clock::now() < end);
}

void Settlers::SettleOne() {
    const CastMember& who = *waiting_.back();
    waiting_.pop_back();
    Object& group = *(Population::Instance()->*GroupOf(who));
    const Object& start = StartOf(site_, who);
    Object& person = AddCharacter(group, site_.content, who, start.Position(), start.Angles().y);
    GiveHome(site_, person, who);
    Game::Instance().resources.Release("People/" + who.objectName); // there is only one of them
    if (IsPupil(who)) person.SetActive(false); // until school begins for its class
}

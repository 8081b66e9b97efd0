// Walks up and down at ten busy places, each hour, and counts who appears, vanishes or jumps within
// 30 m before the player's eyes. There should be nobody.
//   build/release/tests/Wonders "Mon 07:00" 14        from when, and how many hours
//   build/release/tests/Wonders "Sun 13:00" 3 park    at places of that name alone
#include "Guide.h"
#include "LivingTown.h"
#include "Onlooker.h"
#include "core/clock/TownClock.h"
#include "kit/characters/CharacterController.h"

#include <cstdio>
#include <cstdlib>

namespace {

constexpr struct Walk {
    const char* name;
    Vec3 from, to;
} kWalks[] = {
    {"school gate", {81.6f, 0, 2}, {82, 0, 40}},
    {"west street", {20, 0, -16}, {70, 0, -16}},
    {"east street", {165, 0, -16}, {118, 0, -16}},
    {"corridor", {84, 0.8f, 101}, {117, 0.8f, 101}},
    {"stairs", {92, 7.4f, 101}, {88, 10.7f, 97}},
    {"play park", {-14, 0, -64}, {-30, 0, -86}},
    {"promenade", {10, 0, -237}, {58, 0, -237}},
    {"harbour", {206, 0, -236}, {230, 0, -256}},
    {"amusement park", {-131, 7.8f, -45}, {-131, 7.8f, -95}},
    {"waterside", {268, 1.5f, 98}, {262, 1, 62}},
};
// 720 frames are 24 s of play, so ten places take 240 s, six minutes of the clock for each place.
constexpr int kFrames = 720; // at each place: an hour of the clock for all of them
constexpr int kArrival = 30; // the picture comes back after that
// Indexed by the kind of wonder, in the same order as the three counts of a place, which Sum
// unpacks as appear, vanish and jump.
constexpr const char* kWhat[] = {"appears", "vanishes", "jumps"};

class Round {
public:
    Round(const char* from, const char* only) : only_(only) { game_.JumpTo(from); }
    // Goes once through all places in their order. An empty only_ is found in every name, so then
    // all are visited.
    void Hour() {
        for (size_t i = 0; i < std::size(kWalks); ++i)
            if (std::string_view(kWalks[i].name).find(only_) != std::string_view::npos)
                Visit(i);
            else
                System().clock->JumpBy(kFrames / 30. * game_.clock.Speed);
    }
    // Prints a line for each place, visited or not, besides adding up. The last figure is the
    // average number in view; a place without frames shows 0 rather than dividing by it.
    int Sum() const {
        int all = 0;
        for (size_t i = 0; i < std::size(kWalks); ++i) {
            const auto& [appear, vanish, jump] = counts_[i];
            std::printf("%-15s %3d appear %3d vanish %3d jump, %4.1f in view\n", kWalks[i].name,
                        appear, vanish, jump, frames_[i] ? double(seen_[i]) / frames_[i] : 0);
            all += appear + vanish + jump;
        }
        return all;
    }

private:
    // Puts the player at one end of the walk and leads them to and fro until the frames are used
    // up, with the onlooker looking at each step.
    void Visit(size_t place) {
        auto& player = *System().m_Character->Get<CharacterController>();
        const auto& [name, from, to] = kWalks[place];
        player.SetPosition(from);
        player.SetRotation(Facing(to - from));
        player.StopMovement();
        System().cameras->m_CameraController->ImmediatePosition();
        // These steps run without Look or Tell, so what happens during the arrival isn't counted.
        for (int i = 0; i < kArrival; ++i) game_.Advance(1 / 30.f);
        onlooker_.LookAway();
        int left = kFrames - kArrival;
        const Guide guide{game_, 1, [&] {
                              onlooker_.Look();
                              Tell(place);
                              --left;
                          }};
        // The goal swaps between the two ends. The frames left are checked only between legs, so a
        // visit can run somewhat over its share.
        for (Vec3 goal = to; left > 0; goal = goal == to ? from : to) guide.LeadTo(goal, 1);
    }
    void Tell(size_t place) {
        for (const Onlooker::Wonder& each : onlooker_.wonders) {
            ++counts_[place][size_t(each.what)];
            std::printf("%s %s: %s %s at %.1f %.1f %.1f, %.0f m away\n", game_.clock.Text().c_str(),
                        kWalks[place].name, each.who.c_str(), kWhat[size_t(each.what)], each.at.x,
                        each.at.y, each.at.z, each.away);
        }
        // Emptied once told, or the next call would count the same wonders again.
        onlooker_.wonders.clear();
        // The view is counted once in 30 frames and weighs for all 30: 10 and then 14 people make
        // 300 + 420 over 60 frames, 12 on average.
        if (++frames_[place] % 30 == 0) seen_[place] += 30 * onlooker_.InView();
    }

    LivingTown game_;
    Onlooker onlooker_{game_};
    const std::string_view only_;
    std::array<std::array<int, 3>, std::size(kWalks)> counts_{};
    std::array<int, std::size(kWalks)> frames_{}, seen_{};
};

} // namespace

int main(int count, char** words) {
    Round round(count > 1 ? words[1] : "Mon 07:00", count > 3 ? words[3] : "");
    // A second word that is no number gives 0 hours, and only the empty sums are printed.
    for (int hour = count > 2 ? std::atoi(words[2]) : 14; hour > 0; --hour) round.Hour();
    std::printf("%d wonders\n", round.Sum());
}

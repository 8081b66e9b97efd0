// People of all sizes who greet, lead and carry each other.
#include "Heads.h"
#include "Playing.h"
#include "Stage.h"
#include "actions/Carry.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "persistence/settings/SettingManager.h"

namespace {

class TogetherTest : public PlayingTest {
protected:
    static constexpr float kApart = 0.1f; // metres
    static constexpr const char *kBoy = "MobBoy_70", *kGirl = "MobGirl_03",
                                *kChild = "MobGirl_Child_103",
                                *kTallMan = "MobMan_Sensei_Taiiku_121",
                                *kWoman = "MobGirl_Yuenchi_108";

    Object& Player() { return *System().m_Character; }
    // The least room that there is while they do it, in metres: between their heads, and between
    // the head of one and the trunk of the other.
    void Watch(const char* what, Object& other, int frames) {
        float heads = 9, trunks = 9;
        for (int i = 0; i < frames; i += 4) {
            Frames(4);
            const auto own = HeadOf(Player()), others = HeadOf(other);
            heads = std::min(heads, RoomBetween(own, others));
            for (const int part : {art::Hips, art::Spine, art::Chest})
                trunks = std::min({trunks, RoomBetween(own, SkinOn(other, {part})),
                                   RoomBetween(others, SkinOn(Player(), {part}))});
        }
        EXPECT_GT(heads, kApart) << what;
        EXPECT_GT(trunks, 0) << what;
    }
    void Lift(Object& other, int how) {
        auto& carry = *Player().Get<Carry>();
        carry.m_CarryObject = other;
        carry.AnimeNum = how;
        carry.StartAbility();
    }

    Content content{game};
    Stage stage{game, content};
};

TEST_F(TogetherTest, NobodysFaceTouchesAnother) {
    SettingManager::Instance()->ContactDistance = -0.5f; // as close as the studio lets them
    for (const int player : {Stage::kBoy, Stage::kGirl, Stage::kSmallGirl, Stage::kCatButler}) {
        stage.Lead(player);
        for (const char* partner : {kBoy, kGirl, kChild, kTallMan, kWoman})
            for (const bool isLittle : {false, true}) {
                if (isLittle && partner != kBoy) continue;
                SCOPED_TRACE(Player().name + " and " + partner + (isLittle ? ", little" : ""));
                Object& other = stage.Invite(partner);
                other.Get<CharacterStatus>()->ChangeBodySize(isLittle);
                TalkManager::Instance()->HighFive();
                Watch("high five", other, 60);
                Frames(30);
                TalkManager::Instance()->Hug();
                Watch("hug", other, 105);
                Frames(30);
                TalkManager::Instance()->HoldHands();
                Watch("hand in hand", other, 30);
                HoldHandsIKManager::Instance()->EndHoldHands();
                for (const int how : {Carry::kInArms, Carry::kOverShoulder}) {
                    Lift(other, how);
                    Frames(20);
                    Watch(how == Carry::kInArms ? "in arms" : "on shoulder", other, 40);
                    Player().Get<Carry>()->StopAbility(true);
                    Frames(20);
                }
            }
    }
}

} // namespace

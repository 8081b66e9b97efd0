/*
 * Steps the player on and off the place of an offering, and follows the prompt, the animation and
 * the money. An offering uses up the prompt until the player has left and come back.
 */
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Panels.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Town.h"

namespace {

class SpotsTest : public TownTest {
protected:
    Object& Player() { return *System().m_Character; }
    void GoTo(Vec3 place) {
        Player().Get<CharacterController>()->SetPosition(place);
        Live(0.5f);
    }
    std::string Prompt() const {
        const auto* prompt = game.layers.Find<ui::Prompt>("prompt");
        return prompt->active ? prompt->wanted : "";
    }
};

TEST_F(SpotsTest, AnOfferingCostsACoinOnceForEachVisit) {
    const Vec3 box{-29, game.world.Find("SaisenTrigger")->Position().y - 1, -195};
    // Five units away and back again, with half a second of life at each end, makes a new visit.
    const auto comeAgain = [&] { GoTo(box + Vec3{5, 0, 0}), GoTo(box); };
    int& money = System().m_CharacterStatus->Money;
    money = 200;
    comeAgain();
    EXPECT_NE(Prompt(), "");
    Press("Action");
    EXPECT_EQ(Player().Get<Animator>()->State(), "jinja_omairi_otoko");
    EXPECT_NEAR(Player().Forward().x, -1, 0.01f);
    Live(8);
    EXPECT_EQ(Player().Get<Animator>()->State(), "idle");
    EXPECT_EQ(Prompt(), "");
    Press("Action");
    // Action was pressed twice, yet 200 became 100: only the first press cost anything.
    EXPECT_EQ(money, 100);

    comeAgain();
    EXPECT_NE(Prompt(), "");
    System().ChangeSelectCharacter(0, true);
    Frames(1);
    EXPECT_EQ(Prompt(), "") << "the other one is far away";
    // One less than the price of 100, so the offering must fail and leave all 99.
    System().m_CharacterStatus->Money = 99;
    System().ChangeCharacter[1]->SetActive(false);
    comeAgain();
    Press("Action");
    EXPECT_EQ(System().m_CharacterStatus->Money, 99);
}

} // namespace

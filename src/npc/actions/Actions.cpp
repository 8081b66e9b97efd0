/*
 * Finds the row for an ActionMode in one constant table and carries it out: first the pose, if the
 * row names one, then the step. The step's Then answer decides whether the mode is cleared and
 * whether CheckComplite follows. The same table tells through LastingOf what an action leaves
 * behind, and CatchUp uses that to carry out a missed step without pose or completion. A mode
 * without a row does nothing and leaves Nothing.
 */
#include "npc/actions/Actions.h"

#include "actions/RigidbodyCharacterController.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "world/SchoolItagakiManager.h"

#include <algorithm>

namespace {

using Mode = ActionMode;

// Rows name their fields, and the names must keep the order declared here. What a row leaves out
// falls back to these defaults.
struct Action {
    Mode mode;
    Then (*Do)(CharacterAI&) = nullptr;  // what else it takes; none: the pose is all
    // Empty, not null: Pose reads the first character of whole and builds a std::string from one
    // of the two.
    const char *whole = "", *upper = ""; // the pose, of the whole body or from the hips up
    bool keepsItem = false, canWalk = false;
    // A row with anything but Nothing here needs a Do as well, because CatchUp calls it without a
    // test.
    Lasting lasts = Lasting::Nothing;
};

// Searched from the top by mode, so a second row for the same mode would not be reached. Otherwise
// the order is free.
constexpr Action kActions[] = {
    {.mode = Mode::Stand, .Do = Stand},
    {.mode = Mode::Sleep, .Do = LieDown},
    {.mode = Mode::Sit, .Do = SitDown},
    {.mode = Mode::Ducking, .Do = Duck, .whole = "Ducking", .canWalk = true},

    {.mode = Mode::Talk, .Do = Talk},
    {.mode = Mode::TalkNoGestures, .Do = TalkStanding},
    {.mode = Mode::Talk1, .Do = TalkWithHands},
    {.mode = Mode::TalkArmUp, .Do = TalkStanding, .upper = "TalkArmUp"},
    {.mode = Mode::TalkFrustrated, .Do = TalkStanding, .whole = "TalkFrustrated"},
    {.mode = Mode::GestureTalk1, .Do = ChatWithNeighbour},
    {.mode = Mode::Talk2HandsHip, .Do = StandStill, .upper = "Hands Hip Pose", .keepsItem = true},
    {.mode = Mode::TalkChangeAisatu, .Do = ChangeGreeting},
    {.mode = Mode::ChangeAisatsu_AfterSchool, .Do = GreetAfterSchool},

    {.mode = Mode::RotateToTarget, .Do = FaceTarget},
    {.mode = Mode::RotateToTargetRotation, .Do = TurnLikeTarget},
    {.mode = Mode::LookAtPlayer, .Do = FacePlayer},
    {.mode = Mode::SetTargetPlayer, .Do = TargetPlayer},
    {.mode = Mode::RotateN, .Do = TurnSlowly<0>},
    {.mode = Mode::RotateE, .Do = TurnSlowly<90>},
    {.mode = Mode::RotateS, .Do = TurnSlowly<180>},
    {.mode = Mode::RotateW, .Do = TurnSlowly<-90>},
    {.mode = Mode::RotateN_Instant, .Do = TurnAtOnce<0>},
    {.mode = Mode::RotateE_Instant, .Do = TurnAtOnce<90>},
    {.mode = Mode::RotateS_Instant, .Do = TurnAtOnce<180>},
    {.mode = Mode::RotateW_Instant, .Do = TurnAtOnce<-90>},

    {.mode = Mode::PC01, .upper = "pc01", .keepsItem = true},
    {.mode = Mode::PC02, .upper = "pc02", .keepsItem = true},
    {.mode = Mode::PC03, .upper = "pc03", .keepsItem = true},
    {.mode = Mode::BaskeDribble1, .Do = Dribble, .upper = "BaskeDribble1", .keepsItem = true},
    {.mode = Mode::SekkouzoPose, .whole = "sekkouzo", .keepsItem = true},
    {.mode = Mode::BronzePose1, .whole = "bronz_pose_01", .keepsItem = true},
    {.mode = Mode::BronzePose2, .whole = "bronz_pose_02", .keepsItem = true},
    {.mode = Mode::Dancing, .whole = "Dancing", .keepsItem = true, .canWalk = true},
    {.mode = Mode::HoneoPose1, .whole = "HoneoIdle1", .keepsItem = true},
    {.mode = Mode::TakoyakiMake, .whole = "TakoyakiMake"},
    {.mode = Mode::BoxingShadow, .Do = FreeHands, .whole = "Boxing.Boxing", .canWalk = true},
    {.mode = Mode::BoxingSandbag, .Do = FreeHands, .whole = "Boxing.Boxing02", .canWalk = true},
    {.mode = Mode::PlayAnime, .Do = PlayAnime},
    {.mode = Mode::PlayAnimeUpper, .Do = PlayAnimeUpper},
    {.mode = Mode::StopGenericAnime, .Do = StopAnime},

    {.mode = Mode::SitNote, .Do = WriteNotes},
    {.mode = Mode::SitActionRandom, .Do = FollowLesson},
    {.mode = Mode::SitEatRandom, .Do = EatLunch},
    {.mode = Mode::Eat02, .Do = TasteDish},
    {.mode = Mode::ReadBook, .Do = ReadBook},
    {.mode = Mode::AnkouReset, .Do = WakeFish, .lasts = Lasting::Class},
    {.mode = Mode::CheckAnkouClear, .Do = AwaitFish},
    {.mode = Mode::AnkouCookSet, .Do = LayOutFish},
    {.mode = Mode::CheckEatKateika, .Do = LetClassEat, .lasts = Lasting::Class},
    {.mode = Mode::Cha_Drink, .Do = DrinkTea},
    {.mode = Mode::Danberu, .Do = Do<ActionType::Danberu>},
    {.mode = Mode::SearchHorse, .Do = SearchHorse},
    {.mode = Mode::RideHorse, .Do = RideHorse},

    {.mode = Mode::KabanOku, .Do = PutBagDown, .lasts = Lasting::Bag},
    {.mode = Mode::KabanToru, .Do = TakeBag, .lasts = Lasting::Bag},
    {.mode = Mode::ObjVisible, .Do = ShowFirst},
    {.mode = Mode::ObjVisibleAll, .Do = ShowAll},
    {.mode = Mode::ObjUnVisibleAll, .Do = HideAll},
    {.mode = Mode::UnVisibleMe, .Do = Vanish},
    {.mode = Mode::ItagakiRemoveKokugo, .Do = WipeBlackboard<&SchoolItagakiManager::ResetKokugo>},
    {.mode = Mode::ItagakiRemoveEigo, .Do = WipeBlackboard<&SchoolItagakiManager::ResetEigo>},
    {.mode = Mode::ItagakiRemoveSugaku, .Do = WipeBlackboard<&SchoolItagakiManager::ResetSugaku>},
    {.mode = Mode::ItagakiRemoveAll, .Do = WipeBlackboard<&SchoolItagakiManager::ResetAll>},
    {.mode = Mode::CheckTrophy, .Do = GiveTrophy},

    {.mode = Mode::GetSchool, .Do = BeginSchool},
    {.mode = Mode::GetAfterSchool, .Do = BeginAfterSchool},
    {.mode = Mode::SleepDiss, .Do = GoToSleep},
    {.mode = Mode::ResetAbility, .Do = StopEverything},

    {.mode = Mode::ChangeSwim, .Do = ChangeInto<Cloth::Swim>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeGym, .Do = ChangeInto<Cloth::Gym>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeSoccer, .Do = ChangeInto<Cloth::Soccer>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeBasket, .Do = ChangeInto<Cloth::Baske>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeTennis, .Do = ChangeInto<Cloth::Tennis>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeBaseBall, .Do = ChangeInto<Cloth::BaseBall>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeBallet, .Do = ChangeInto<Cloth::Ballet>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeRikujo, .Do = ChangeInto<Cloth::Rikujo>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeKyudo, .Do = ChangeInto<Cloth::Kyudo>, .lasts = Lasting::Clothes},
    {.mode = Mode::ChangeSchoolWear1, .Do = ChangeBack, .lasts = Lasting::Clothes},
};

// A gesture goes with the first line.
void Pose(CharacterAI& ai, const Action& action) {
    // A whole pose wins over an upper one and is passed for both parts: Ducking gives "Ducking"
    // twice, TalkArmUp gives an empty whole and "TalkArmUp".
    const std::string upper = *action.whole ? action.whole : action.upper;
    // Rows with neither pose, such as Stand, end here. So does a call while ChatCnt is not 0,
    // which keeps the gesture from starting over with later lines.
    if (!upper.empty() && ai.m_RigidbodyCC && ai.ChatCnt == 0)
        ai.m_RigidbodyCC->TryStartGenericAnime(action.whole, upper, action.keepsItem,
                                               action.canWalk, false, false);
}

} // namespace

// Stay changes nothing here, so the mode remains for another call. Repeat completes but keeps the
// mode. Wait clears the mode under Reset and leaves completion to somebody else. GoOn clears it
// under Reset and completes. CheckAnkouClear, for example, stays until the flag is set, then goes
// on.
void ActionCheck(CharacterAI& ai, ActionMode amode, bool Reset) {
    const auto* const action = std::ranges::find(kActions, amode, &Action::mode);
    if (action == std::end(kActions)) return;
    // Comes before the answer is known, so a step that answers Stay has its pose asked for again
    // with the next call.
    Pose(ai, *action);
    const Then then = action->Do ? action->Do(ai) : Then::GoOn;
    if (then == Then::Stay) return;
    // Cleared before CheckComplite, so that a mode set during that call is not wiped afterwards.
    if (then != Then::Repeat && Reset) ai.isActionMode = ActionMode::None;
    if (then != Then::Wait) ai.CheckComplite();
}

Lasting LastingOf(ActionMode mode) {
    const auto* const action = std::ranges::find(kActions, mode, &Action::mode);
    return action == std::end(kActions) ? Lasting::Nothing : action->lasts;
}

// Ask for a kind other than Nothing. That one also fits modes without a row and rows without a Do,
// and the call below needs both.
bool CatchUp(CharacterAI& ai, ActionMode missed, Lasting kind) {
    if (LastingOf(missed) != kind) return false;
    // The answer is dropped: a missed change of clothes is made up for without moving the day on
    // from here.
    std::ranges::find(kActions, missed, &Action::mode)->Do(ai);
    return true;
}

// ChangeSchoolWear1 lasts as Clothes too, so that it can be caught up with, but it leads back into
// one's own. ChangeSwim gives true, ChangeSchoolWear1 and KabanOku give false.
bool IsChange(ActionMode mode) {
    return LastingOf(mode) == Lasting::Clothes && mode != Mode::ChangeSchoolWear1;
}

// Return this from a step. Wait keeps ActionCheck from completing at once, which GoOn would do in
// addition to the delayed call.
Then GoOnAfter(CharacterAI& ai, float seconds) {
    ai.After(seconds, &CharacterAI::CheckCompliteInvoke);
    return Then::Wait;
}

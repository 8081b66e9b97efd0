/*
 * Runs the sushi shop. CheckHours opens and closes it by the town's clock. ShoppingCanvasShow
 * offers the courses to a seated guest without a meal, and EventSusiSet draws a dish, charges for
 * it and starts Serve. That routine brings the set in stages, and until it is complete
 * isEventSusiSet holds back further orders.
 */
#include "events/sushi/SusiyaManager.h"

#include "actions/EatTrigger.h"
#include "actions/GenericAction.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/canvas/Windows.h"
#include "core/choices/SentakuManager.h"
#include "core/clock/FrameSchedule.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "core/places/Places.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/time/Routines.h"
#include "events/kit/TimedEvent.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/shops/Meals.h"
#include "props/shops/Purchase.h"
#include "world/doors/DoorOpen.h"

#include <algorithm>

namespace {

constexpr Hours kHours{At(9), At(21)};
constexpr float kWait = 1;   // seconds from one thing to the next
constexpr float kTastes = 3; // seconds, before the keeper goes on talking

// A course's position here is also its position in itemsub. The prices are part of the text, while
// the guest is charged the dish's own value, so both have to be changed together.
constexpr const char* kCourses[] = {"特上    ￥2800", "  上     ￥2000", "  並     ￥1200",
                                    "おまかせ ￥時価"};
constexpr size_t kChefsChoice = 3; // and all that the offer has from there on

constexpr std::pair<PropType, const char*> kSurprises[] = {
    {PropType::SushiWasabimori, "へい、ワサビ山盛りです！"},
    {PropType::SushiWasabiGunkan, "へい、ワサビ軍艦です！"},
    {PropType::SushiHone, "へい、魚の骨です！"}};

// Null means an ordinary dish. Serve uses this both to choose the keeper's words and to decide on
// the trophy.
const char* SurpriseLine(PropType course) {
    const auto* const surprise =
        std::ranges::find(kSurprises, course, &std::pair<PropType, const char*>::first);
    return surprise == std::end(kSurprises) ? nullptr : surprise->second;
}

// Does nothing if the set has gone or lacks the part, which lets Serve call it after its waits
// without checking first.
void Show(const Ref<Object>& set, const char* part, bool bl) {
    if (Object* found = set ? set->Below(part) : nullptr) found->SetActive(bl);
}

} // namespace

void SusiyaManager::Created() {
    CloseShop();
    System().schedule->On(FrameSchedule::Slot::SushiShop, *this, &SusiyaManager::CheckHours);
}

// Nobody is turned out, or locked in.
void SusiyaManager::CheckHours() {
    const bool isTime = kHours.Has(System().clock->GameTime());
    if (isTime && !Open) OpenShop();
    // Closing waits until the inside is no longer visible. If the player is still in there at
    // 21:00, the shop stays open until a later check finds the room out of sight.
    if (!isTime && Open && !System().places->Areas["SusiyaNaka"].isVisible) CloseShop();
    DoorTrigger->SetEnabled(Open || System().InSusiya());
}

void SusiyaManager::OpenShop() {
    Open = true;
    DoorTrigger->SetEnabled(true);
    ClosedPlate->SetActive(false);
    // Announced until the trophy is won, and shown for as long as the shop has left to be open.
    if (!TrophyManager::Instance()->MissionCheck(Trophy::ID::Sushiya_Eat))
        System().messages->ShowEventNotice(Localize::FindEvent("寿司屋開店！") + "\n" +
                                               kHours.Text(),
                                           kHours.Left(System().clock->GameTime()));
}

std::span<const std::shared_ptr<ItemSub>> SusiyaManager::DishesOf(size_t course) const {
    const std::span all = itemsub;
    // Course 1 gives just the dish at index 1, while course 3 gives the one at index 3 and all
    // after it. The result is a view into itemsub, so it holds while that list is unchanged.
    return course == kChefsChoice ? all.subspan(course) : all.subspan(course, 1);
}

void SusiyaManager::CloseShop() {
    Open = false;
    DoorTrigger->SetEnabled(false);
    ClosedPlate->SetActive(true);
}

void SusiyaManager::ShoppingCanvasShow() {
    if (isEventSusiSet) return;
    if (!System().isCharacterSat()) return KeeperSays(Localize::FindShop("sit"));
    if (HasMeal(*System().m_CharacterStatus)) return KeeperSays(Localize::FindShop("full table"));
    const auto canPay = [](const std::shared_ptr<ItemSub>& dish) {
        return dish->value <= System().m_CharacterStatus->Money;
    };
    std::vector<Answer<SusiyaManager>> courses;
    for (size_t i = 0; i < std::size(kCourses); ++i) {
        const auto dishes = DishesOf(i);
        // The first three courses are listed even when they are too dear, but the chef's choice is
        // left out if the guest can afford none of its dishes.
        if (i == kChefsChoice && std::ranges::none_of(dishes, canPay)) break; // not even for bones
        courses.push_back({kCourses[i], &SusiyaManager::EventSusiSet, i});
        courses.back().isTooDear = !std::ranges::all_of(dishes, canPay); // the chef may draw any
    }
    ShowSentakusi(*this, Localize::FindChat("何にいたしましょう？"), courses);
}

void SusiyaManager::EventSusiSet(size_t number) {
    if (ChatEvent* keeper = ShopCharacter()) keeper->isOrdered = true;
    CharacterStatus& guest = *System().m_CharacterStatus;
    // For the first three courses there is a single dish to draw from, so chance plays a part just
    // in the chef's choice.
    const std::shared_ptr<ItemSub> course = Game::Instance().random.OneOf(DishesOf(number));
    // Checks the dish that was drawn, as the offer was judged by the whole course.
    if (!CanPay(*course, guest)) return PlayButtonSoundBu();
    EatTrigger* set = ServeMeal(course, guest);
    // Without a set nothing has been served, so this returns before any money is taken.
    if (!set) return;
    set->IsPaid = true;
    System().MoneyAddPay(-course->value, true);
    Start(Serve(guest, set->object, course->objType));
}

void SusiyaManager::Say(const char* line) const {
    const std::string words = Localize::FindChat(line);
    KeeperSays(words);
    System().messages->JimakuNewText(words, 3.5f);
}

// First there are only tea and chopsticks. The set waits for a guest who gets up.
Routine SusiyaManager::Serve(Ref<CharacterStatus> guest, Ref<Object> set, PropType course) {
    // Guest, set and action are held as references that are tested again after the waits, since
    // they may disappear meanwhile.
    const Ref<GenericAction> eating = guest->object->Get<GenericAction>();
    isEventSusiSet = true;
    // Eating stays off until the sushi is on the table, and the camera looks at the set for the
    // same time.
    eating->SetEnabled(false);
    Show(set, "Susigeta", false);
    Show(set, "SusiNakami", false);
    System().cameras->CameraChangeLookatTarget(*set);
    Say("あいよ！少々お待ちを！");
    co_await Seconds(kWait);
    Show(set, "Susigeta", true);
    co_await Seconds(kWait);
    Show(set, "SusiNakami", true);
    const char* surprise = SurpriseLine(course);
    if (set) Say(surprise ? surprise : "へい、おまちどうさま！");
    // The trophy is for a surprise that has really arrived, so an ordinary dish or a vanished set
    // earns nothing.
    if (set && surprise) TrophyManager::Instance()->MissionClear(Trophy::ID::Sushiya_Eat);
    co_await Seconds(kWait);
    // Put back before the check for a missing guest or set. Otherwise an abandoned meal would
    // block later orders and leave the camera where it was.
    isEventSusiSet = false;
    if (eating) eating->SetEnabled(true);
    System().cameras->CameraReset();
    if (!set || !guest) co_return;
    LetCompanionsOrder(*guest);
    co_await Seconds(kTastes);
    KeeperThanks();
}

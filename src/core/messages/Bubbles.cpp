/*
 * Shares a fixed set of ten bubbles among all speakers. Show() has BubbleFor() choose one, fills
 * it and starts it. LateFrame() lets every bubble age, and then MakeRoom() may end some early by
 * setting their time to 0, as Clear() does with all. The other methods only read the set, to tell
 * what is heard and to put together the subtitle.
 */
#include "core/messages/Bubbles.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <span>

const std::vector<NamedCall> Bubbles::kCalls = {{"MinutesPass", &Bubbles::Clear}};

void Bubbles::ChatNewText(Object* chara, const std::string& mes, float offsetY, float distance,
                          float ChatVisibleTime, Object* Ctrm) {
    const auto* status = chara ? chara->Get<CharacterStatus>() : nullptr;
    // Show() makes none of these tests, so whoever calls it directly has to see to the text and
    // the speaker.
    if (!status || !status->FukidashiON || mes.empty()) return;
    Show(*chara, Localize::GetName(*status), mes, offsetY, distance, ChatVisibleTime, Ctrm);
}

void Bubbles::Show(Object& speaker, const std::string& name, const std::string& mes, float offsetY,
                   float distance, float seconds, Object* anchor) {
    ChatHP_UI& bubble = BubbleFor(speaker);
    bubble.m_Character = speaker;
    bubble.NameText = name;
    bubble.ChatText = mes;
    bubble.ChatVisibleTime = seconds;
    // Comes last, because it measures the head of m_Character and listens for walls at once;
    // before the fields are set it would do so for the former speaker.
    bubble.ShowUI(offsetY, distance, anchor);
}

// The speaker's own, else the last free one, else one that nobody can read, else the first.
ChatHP_UI& Bubbles::BubbleFor(const Object& speaker) {
    const auto unread = std::ranges::find_if(
        chatUI, [](const ChatHP_UI& bubble) { return !bubble.Tip() && !bubble.IsSubtitle(); });
    ChatHP_UI* chosen = unread == chatUI.end() ? &chatUI.front() : &*unread;
    // Goes on after a free one is found, since the speaker's own may come later, and new words are
    // to replace the old ones. With 2 and 5 free and 7 the speaker's, 7 is returned; without 7 it
    // is 5.
    for (ChatHP_UI& bubble : chatUI) {
        if (bubble.IsFree())
            chosen = &bubble;
        else if (bubble.m_Character.Get() == &speaker)
            return bubble;
    }
    return *chosen;
}

size_t Bubbles::Heard() const { return size_t(std::ranges::count_if(chatUI, &ChatHP_UI::IsHeard)); }

bool Bubbles::IsHeard(const Object& speaker) const {
    return std::ranges::any_of(chatUI, [&](const ChatHP_UI& bubble) {
        return bubble.IsHeard() && bubble.m_Character.Get() == &speaker;
    });
}

bool Bubbles::IsSaid(const std::string& words) const {
    return std::ranges::any_of(chatUI, [&](const ChatHP_UI& bubble) {
        return bubble.IsHeard() && bubble.ChatText == words;
    });
}

// All have one place on the screen: a line for each of them, and one for those who say the same.
std::string Bubbles::Subtitle() const {
    constexpr size_t kLines = 4;
    std::vector<const ChatHP_UI*> heard;
    for (const ChatHP_UI& bubble : chatUI)
        if (bubble.IsSubtitle()) heard.push_back(&bubble);
    // Oldest first; those of the same age keep their order in the set.
    std::ranges::stable_sort(heard, std::greater{}, &ChatHP_UI::Age);
    std::vector<std::pair<std::string, std::vector<std::string>>> lines; // words, and whose
    for (const ChatHP_UI* bubble : heard) {
        auto line =
            std::ranges::find(lines, bubble->ChatText, [](auto& each) { return each.first; });
        // The insertion may move the whole vector, so line is taken anew from what it returns.
        if (line == lines.end()) line = lines.insert(line, {bubble->ChatText, {}});
        line->second.push_back(bubble->NameText);
    }
    std::string all;
    // Only the four oldest texts show; a fifth waits until one of them lapses. Two people who say
    // the same share a line and count once.
    for (const auto& [words, names] : lines | std::views::take(kLines))
        all += (all.empty() ? "" : "\n") + Localize::List(names) + ": " + words;
    return all;
}

// In a crowd what has been read ends sooner, the nearest last: a picture is not full of paper, but
// for what is to stay in it.
void Bubbles::MakeRoom() {
    constexpr size_t kAtOnce = 3;
    constexpr float kRead = 4; // seconds
    std::vector<ChatHP_UI*> seen;
    for (ChatHP_UI& bubble : chatUI)
        if (bubble.Tip() && !bubble.IsForLong()) seen.push_back(&bubble);
    // Also makes sure that the subspan below starts within the list.
    if (seen.size() <= kAtOnce) return;
    std::ranges::sort(seen, {}, [](const ChatHP_UI* bubble) {
        return System().GetDistancePlayer(bubble->m_Character->Position());
    });
    // With five at 1, 2, 3, 5 and 8 metres, the first three stay and the last two end, but each
    // only when older than 4 seconds. So fresh words may bring more than three into the picture
    // for a while.
    for (ChatHP_UI* bubble : std::span(seen).subspan(kAtOnce))
        if (bubble->Age() > kRead) bubble->ChatVisibleTime = 0;
}

void Bubbles::Clear() {
    for (ChatHP_UI& bubble : chatUI) bubble.ChatVisibleTime = 0;
}

void Bubbles::LateFrame() {
    for (ChatHP_UI& bubble : chatUI) bubble.Advance(Game::Instance().time.Delta);
    // Needs the ages and the tests for walls that Advance() has just renewed.
    MakeRoom();
}

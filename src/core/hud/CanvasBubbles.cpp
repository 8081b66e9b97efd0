#include "core/hud/CanvasBubbles.h"

#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/menus/Menus.h"
#include "engine/Game.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "persistence/settings/SettingManager.h"

using namespace ui;

namespace {

constexpr float kTail = 26, kMargin = 22; // units
constexpr float kGlide = 0.08f;           // seconds
constexpr float kLetters = 0.9f;          // units for each point of the chosen size

void Fill(Bubble& bubble, const ChatHP_UI& chat) {
    const Settings& chosen = SettingManager::Chosen();
    const std::optional<float> life = chat.Life();
    bubble.speaker.text = chat.NameText;
    bubble.line.text = Game::Instance().layers.WithKeys(chat.ChatText);
    bubble.line.ink.size = float(std::max(chosen.ChatSize, 1)) * kLetters;
    bubble.life.active = chosen.LifeBar && life;
    bubble.life.value = life.value_or(0);
}

// How far it has to rise to cover none of the others. Here y runs upwards.
float LiftOver(const std::vector<Rect>& others, const Rect& own) {
    float lift = 0;
    for (size_t round = 0; round < others.size(); ++round)
        for (const Rect& other : others)
            if (own.min.x < other.max.x && own.max.x > other.min.x &&
                own.min.y + lift < other.max.y && own.max.y + lift > other.min.y)
                lift = other.max.y - own.min.y + 1;
    return lift;
}

} // namespace

void CanvasBubbles::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Bubbles;
    for (Ref<Bubble>& bubble : shown_) bubble = Named("bubble", canvas.Add<Bubble>(Vec2{}, "", ""));
}

void CanvasBubbles::LateFrame() {
    std::vector<Rect> taken;
    for (size_t i = shown_.size(); i-- > 0;) { // in the order in which they are given out
        const ChatHP_UI& chat = System().bubbles->chatUI[i];
        const std::optional<Vec2> tip = System().menus->IsOpen() ? std::nullopt : chat.Tip();
        if (tip) {
            Fill(*shown_[i], chat);
            Put(i, *tip, taken);
        }
        shown_[i]->active = bool(tip);
    }
}

// Over the tip, but whole on the screen and clear of the others.
void CanvasBubbles::Put(size_t index, Vec2 tip, std::vector<Rect>& taken) {
    Bubble& bubble = *shown_[index];
    const Vec2 pixels = Game::Instance().visibility.pixels;
    const float scale = PixelsPerUnit(pixels);
    const Vec2 room = pixels / scale, size = bubble.SizeIn(room);
    const float side = std::min(size.x / 2 + kMargin, room.x / 2);
    const Vec2 foot = {std::clamp(tip.x / scale, side, room.x - side),
                       room.y - tip.y / scale + kTail};
    const Rect own = {foot - Vec2{size.x / 2, 0}, foot + Vec2{size.x / 2, size.y + kMargin}};
    const float lift = LiftOver(taken, own);
    taken.push_back(own.Moved({0, lift}));
    const float share = bubble.active ? Covered(Game::Instance().time.RealDelta, kGlide) : 1;
    lifts_[index] += (lift - lifts_[index]) * share;
    bubble.place.offset = {foot.x, std::min(foot.y + lifts_[index], room.y - size.y - kMargin)};
}

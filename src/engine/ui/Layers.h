// All canvases, one in front of the other, and the player's input to them.
#pragma once

#include "engine/ui/Widget.h"

#include <filesystem>
#include <optional>

namespace ui {

struct TextField;
enum class Device { Mouse, Touch, Keyboard, Gamepad };
enum class Key { Left, Right, Up, Down, Accept, Back, PageBack, PageOn, Erase };

class Layers {
public:
    template <class C = Canvas, class... Args> C& Add(Args&&... args) {
        canvases_.push_back(std::make_unique<C>(std::forward<Args>(args)...));
        return static_cast<C&>(*canvases_.back());
    }

    // Of that name, such as a button that a test presses: if there are several, one within reach.
    template <class W = Widget> W* Find(std::string_view name) const {
        W* found = nullptr;
        for (const auto& canvas : canvases_)
            canvas->ForEach<W>([&](W& w) {
                if (w.name == name && (!found || !found->IsReachable())) found = &w;
            });
        return found;
    }

    // Real seconds: the interface also moves while the game's time stands still.
    void Update(float seconds);
    void Draw(); // inside a Dear ImGui frame

    // Input. Each answers whether the interface used it; otherwise it is for the game.
    bool Point(int finger, Vec2 pixel, bool isDown); // finger 0 is the mouse
    bool Wheel(float notches);
    bool Push(Key key, Device from);
    void Look(Vec2 way, Device from); // in a window alone; seconds of a stick pushed wholly
    bool Type(std::string_view text);
    void ClickInGame(); // while the pointer is hidden

    Canvas* Front() const;                                // the modal one that the player sees
    bool IsWindowOpen() const { return Front(); }         // a modal canvas: all input is its own
    bool IsBeside() const { return !Front() && Keyed(); } // arrows and pointer are for panels
    // Counts what the player has had before them: a window, what it leads to, the game again.
    int Showing();
    // It has come up under a press too many, which was meant for what was there before.
    bool IsUnread();
    Rect PixelsOf(Widget& widget) const;
    std::vector<Rect> InFrontOf(const Canvas& canvas) const; // piece by piece, in its units
    void LetGo();                                            // of everything that is held

    Vec2 pixels = {1280, 720};     // size of the picture
    Device device = Device::Mouse; // the one used last
    // To who has no keyboard at hand.
    std::function<void(TextField& field)> offerLetters;
    // What to press for a button, in the player's words and on that device.
    std::function<std::string(const std::string& button)> keyFor;
    std::string WithKeys(std::string text) const; // "{Jump}" becomes the key for it

    float dragThreshold = 5; // pixels after which a press turns into scrolling
    std::string hint;        // of the widget that the player looks at
    Ref<TextField> typing;   // what takes letters now, if anything
    bool isForPhoto = false; // only what belongs into one is drawn

    // To be opened by whatever program suits it. The window passes it on, if there is one.
    std::filesystem::path document;

private:
    struct Finger {
        int id;
        Ref<Widget> on; // none: beside everything, or what it was on is gone
        Vec2 start;
        bool isForGame;
    };
    Canvas* Keyed() const; // whose focus the keys move
    Widget* Under(Vec2 pixel) const;
    Vec2 In(Widget& widget, Vec2 pixel) const;
    bool Begin(int finger, Vec2 pixel, bool isDown);
    void Hold(Finger& finger, Widget& on, Vec2 pixel);
    static void LetGo(Finger& finger);
    void NoteDevice(int finger, Vec2 pixel, bool isDown);
    void Go(Canvas& canvas, Vec2 direction);
    void Turn(Canvas& canvas, int way);     // a page, or else what fits into its list
    bool IsSecondOfDoubleClick(Vec2 pixel); // and what the first was on has gone

    std::vector<std::unique_ptr<Canvas>> canvases_;
    std::vector<Finger> fingers_;
    struct {
        const Canvas* canvas = nullptr; // only compared: it may have gone
        int itsShowing = 0, number = 0;
        float since = 0;
        bool isUnread = false;
    } shown_;
    struct {
        int showing = 0;
        std::optional<Vec2> at; // none: in the game
        float time = -1;
    } lastClick_;
    float acceptedAt_ = -1; // the last press of Enter or A, also in the game
    Vec2 mouse_;
    float time_ = 0;
};

} // namespace ui

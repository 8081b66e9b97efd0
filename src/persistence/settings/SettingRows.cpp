/*
 * Turns the description of an option into a row of the settings window: a switch for a bool, a
 * text field for a string, a stepper where there are values to step through, and a button for what
 * is left. Switches and steppers hold no choice of their own: each Update reads the manager's
 * settings again, so a change from elsewhere shows as well. What they and the buttons choose goes
 * through Choose, while a text field copies into the settings itself. The volumes belong to
 * SoundManager and the language to Localize, so their rows work without an Option.
 */
#include "persistence/settings/SettingRows.h"

#include "engine/ui/Stepper.h"
#include "persistence/settings/Option.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

using namespace ui;

namespace {

constexpr Place kRow{.size = {0, 46}}, kBehindLabel{.size = {330, 0}};

// There is no falling back to defaults here, because the callers write to what they get.
SettingManager& Chosen() { return *Ref<SettingManager>(SettingManager::Instance()); }
SoundVolume& Volume() { return Ref<SoundManager>(SoundManager::Instance())->volume; }

bool IsUsable(const Option& option) {
    return !option.rules.isUsable || option.rules.isUsable(Chosen());
}

// What the player chooses stays, whatever the game comes to suggest.
void Choose(const Option& option, float number) {
    PlayButtonSound();
    option.Choose(Chosen(), number);
    // Keep is given the option but no number, so the number must already stand in the settings.
    Chosen().Keep(option);
}

// Holds an option's control, which is pale while the option depends on another that is off.
struct OptionRow : Widget {
    // Asked here too, so that the row is right before its first Update.
    explicit OptionRow(const Option& of) : Widget(kRow), option(of) { usable = IsUsable(of); }
    void Update(float) override { usable = IsUsable(option); }

    // Only a reference, as in the rows below: the option must outlive its widgets.
    const Option& option;
};

struct SwitchRow : Toggle {
    explicit SwitchRow(const Option& of)
        : Toggle(kRow, Localize::FindKey(of.text), Icon::None, false, nullptr, theme.green),
          option(of) {
        isSwitch = true;
        give_ = 0;
        accent = theme.purple;
        // An inverted option stores the opposite of what it shows: switched on, true != true gives
        // false, and 0 is chosen.
        onChange = [&of](bool on) { Choose(of, on != of.rules.isInverted); };
        SwitchRow::Update(0);
    }
    void Update(float) override {
        // If onChange ran here, merely showing a value would keep it as the player's choice.
        SetSilently(bool(option.Number(Chosen())) != option.rules.isInverted);
    }

    const Option& option;
};

struct StepsRow : Stepper {
    explicit StepsRow(const Option& of)
        : Stepper(kRow, Localize::FindKey(of.text), nullptr), option(of) {
        accent = theme.purple;
        onStep = [this](int direction) {
            // Where Next gives nothing, a press has no effect, not even a sound.
            if (const auto next = Next(direction)) Choose(option, *next);
        };
    }
    std::optional<float> Next(int direction) const {
        // An inverted option runs backwards through its values: a press on "more", direction 1,
        // asks for step -1.
        return option.Next(Chosen(), option.rules.isInverted ? -direction : direction);
    }
    void Update(float seconds) override {
        value = option.Shown(Chosen());
        // The arrows ask the same Next as a press does, so one is usable just while its press
        // would choose something.
        less.usable = Next(-1).has_value();
        more.usable = Next(1).has_value();
        Stepper::Update(seconds);
    }

    const Option& option;
};

// Gives back the row, not the label, so that the caller can put a control beside it.
Stack& AddLabel(Widget& to, const char* text) {
    Stack& row = to.Add<Stack>(kRow, 0);
    row.padding = {12, 0};
    row.Add<Text>(Place{.anchor = kLeft, .size = {0, kFit}}, Localize::FindKey(text));
    return row;
}

// Letters that do not belong there are not taken.
Widget& AddTextRow(Widget& to, const Option& option) {
    // The option must hold a string, which AddControl has asked before; with another type std::get
    // would throw.
    const auto member = std::get<std::string Settings::*>(option.member);
    TextField& field = AddLabel(to, option.text)
                           .Add<TextField>(kBehindLabel, Chosen().*member,
                                           Localize::FindKey(option.text + std::string(".none")));
    field.onChange = [&field, &option, member] {
        // The text is tried on fresh settings, so that a refused one never reaches the real ones.
        // The field then shows what is stored, and refused letters vanish from it.
        Settings typed;
        typed.*member = field.text;
        if (option.IsValid(typed)) option.Copy(typed, Chosen());
        field.text = Chosen().*member;
    };
    return field;
}

Widget& AddControl(Widget& to, const Option& option) {
    if (option.Holds<bool>()) return to.Add<SwitchRow>(option);
    if (option.Holds<std::string>()) return AddTextRow(to, option);
    if (!option.steps.values.empty()) return to.Add<StepsRow>(option);
    return AddButtonRow(to, option.text, Icon::None, [&option, &to] {
        // A button has no value to offer, so it passes 0.
        Choose(option, 0);
        if (option.rules.closesWindow) to.Within<Canvas>()->onBack();
    });
}

} // namespace

void AddOptionRow(Widget& to, const Option& option) {
    Widget& control = AddControl(to.Add<OptionRow>(option), option);
    control.name = option.tag;
    const std::string key = option.text + std::string(".info");
    // FindKey gives back the key where there is no text, so an answer equal to the key means that
    // the option has no hint.
    if (const std::string hint = Localize::FindKey(key); hint != key) control.hint = hint;
}

void AddVolumeRows(Widget& to) {
    constexpr std::pair<const char*, float SoundVolume::*> kVolumes[] = {
        {"set.bgm", &SoundVolume::bgm},
        {"set.se", &SoundVolume::se},
        {"set.voice", &SoundVolume::voice}};
    for (const auto& [text, share] : kVolumes) {
        Slider& slider = AddLabel(to, text).Add<Slider>(kBehindLabel, Volume().*share);
        slider.name = text;
        // The handler runs long after this loop, so it holds copies of the share and the step.
        slider.onChange = [share = share, step = slider.step](float value) {
            const float before = std::exchange(Volume().*share, value);
            // Turning up the music ends the mute; at 0 the mute stays as it was.
            if (share == &SoundVolume::bgm && value > 0) Volume().mute = false;
            // A click for each notch lets the player hear how loud the effects are.
            const bool isNewNotch = std::lround(before / step) != std::lround(value / step);
            // With a step of 0.1, going from 0.52 to 0.54 stays at notch 5 and is silent, while
            // 0.54 to 0.56 reaches notch 6 and clicks.
            if (share == &SoundVolume::se && isNewNotch) PlayButtonSound();
        };
    }
}

// Each language goes by its own name, so that everybody finds theirs.
void AddLanguageRow(Widget& to) {
    // The direction does not matter: there are two languages, so either arrow leads to the other
    // one.
    Stepper& row = to.Add<Stepper>(kRow, Localize::FindKey("set.language"), [](int) {
        PlayButtonSound();
        Localize::Instance()->ChangeLanguage(Localize::IsJapanese() ? "English" : "Japanese");
    });
    row.name = "language";
    // Set only here, so a new language shows once the row is built again.
    row.value = Localize::IsJapanese() ? "日本語" : "English";
    row.accent = theme.purple;
    row.less.icon = Icon::Back;
    row.more.icon = Icon::Next;
}

Button& AddButtonRow(Widget& to, const char* text, Icon icon, Action onPress) {
    Stack& row = to.Add<Stack>(kRow);
    row.padding = {12, 0};
    Button& button = row.Add<Button>(Place{.anchor = kRight, .size = {kBehindLabel.size.x, 44}},
                                     Localize::FindKey(text), icon, std::move(onPress));
    button.accent = theme.purple;
    return button;
}

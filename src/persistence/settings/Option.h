// One of the settings: where it is kept, what it may be, and how the window offers it.
#pragma once

#include "persistence/settings/Settings.h"

#include <optional>
#include <span>
#include <variant>
#include <vector>

class Store;

struct Option {
    // None: a button, which does what `then` says.
    using Member =
        std::variant<std::monostate, bool Settings::*, int Settings::*, float Settings::*,
                     Settings::HowMany Settings::*, Settings::ResolutionQualityType Settings::*,
                     std::string Settings::*>;
    enum class Kept { InFile, InModelFile, AsKey, ForTheRun, ForTheGame };
    enum class Page { General, Sound, Picture, Controls, Camera, People, Vehicles, Buttons };
    enum class Offered { Always, InTown, OnTitle, Never };

    // What a number can be stepped through. It may be anything from the first to the last.
    struct Steps {
        std::vector<float> values;
        std::vector<const char*> names = {}; // keys of texts, in place of 0, 1, 2 ...
        const char* unit = "";
        bool isRound = false;                     // the first follows the last
        float (*most)(const Settings&) = nullptr; // where the last ones are not always offered
        std::string (*detail)() = nullptr;        // what the choice comes to
    };
    struct Rules {
        bool isInverted = false; // the window shows the opposite: "on" or "more" is less
        bool (*isUsable)(const Settings&) = nullptr; // where it depends on another
        void (*then)(Settings&) = nullptr;           // after the player has changed it
        bool closesWindow = false;                   // a button, whose effect is to be seen
    };

    const char* tag; // in the store, and the name of its widget
    Member member;
    Kept kept;
    Offered offered;
    Page page;
    const char* text; // its key; with ".info", that of its hint
    Steps steps = {};
    Rules rules = {};

    template <class T> bool Holds() const { return std::holds_alternative<T Settings::*>(member); }
    bool IsValid(const Settings& settings) const;
    bool IsSame(const Settings& one, const Settings& other) const;
    void Copy(const Settings& from, Settings& to) const;

    bool IsStorable() const { return kept < Kept::ForTheRun; }
    bool IsStored(Store& store) const;
    bool Load(Store& store, Settings& into) const; // false if what is stored is of no use
    void Save(Store& store, const Settings& from) const;
    void SetAside(Store& store) const;

    float Number(const Settings& settings) const;                             // yes is 1
    std::optional<float> Next(const Settings& settings, int direction) const; // none at the end
    void Choose(Settings& settings, float number) const;
    std::string Shown(const Settings& settings) const;
};

std::span<const Option> AllOptions(); // those of a page in its order

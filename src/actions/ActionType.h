// What a seat, a bed, a dish or a place lets one do there.
#pragma once

enum class ActionType {
    None,
    PC,
    Eat,
    Drink,
    Write,
    EatSushi,
    Piano02,
    Sleep,
    Danberu,
    ReadBook,
    EatHand,
    EatKnifeFork,
    EatFork,
    EatSpoon,
    EatHasi,
    DrinkCup,
    Squat,
    DeskAction,
    DrinkSadou,
    EatObj,
    EatSpoonH,
    EatSoftCream
};

constexpr bool IsDrink(ActionType type) {
    return type == ActionType::Drink || type == ActionType::DrinkCup;
}

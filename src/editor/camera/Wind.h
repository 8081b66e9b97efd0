// The wind that flags, kites and other cloth feel.
#pragma once

#include <functional>

class Object;
namespace ui {
struct Widget;
}

void WindPowerAdd(int add);
void WindRotation(int add); // degrees

// For a panel of the studio: there while that prop feels the wind.
void AddWindRows(ui::Widget& to, std::function<const Object*()> prop);

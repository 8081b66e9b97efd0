// The stick and the buttons with which fingers walk, there while touch is the device used last.
#pragma once

#include <string>
#include <vector>

class Object;
class Screen;

// Buttons by name, each with its own place on the screen; the canvas finds them by that name. They
// press the buttons of the same name of Input; the stick moves "Horizontal" and "Vertical".
Screen& AddTouchControls(Object& to, const std::vector<std::string>& buttons);

// Ctrl+C in the terminal that the program was started from, or the end of that terminal: a wish to
// close the program, about which the game may ask. Until that is answered, another Ctrl+C ends the
// program at once, however busy it is.
//   Interrupts interrupts; // before the window, which would take Ctrl+C for the end
//   if (interrupts.Take()) Ask();
//   if (!IsAsking()) interrupts.Forget();
#pragma once

class Interrupts {
public:
    Interrupts();
    bool Take();   // whether there was one since the last time
    void Forget(); // the next Ctrl+C is a first one again

private:
    bool isTaken_ = false;
};

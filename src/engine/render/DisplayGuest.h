// A connection to the computer's display. Filament takes it for granted: without one it ends the
// program.
#pragma once

class DisplayGuest {
public:
    DisplayGuest(); // throws NoPicture
    ~DisplayGuest();
    DisplayGuest(const DisplayGuest&) = delete;

private:
    // Stays open: a display may begin anew when its last guest leaves, and turn away the next one.
    void* const connection_;
};

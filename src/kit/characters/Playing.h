// Passes the player's hands from one character to another.
#pragma once

class Object;

void TakeOver(Object& character); // it obeys the player from now on
void HandBack(Object& character); // it goes its own way again

// Every weapon of the game, ready to be tried.
#pragma once

class Content;
class Object;

void AddWeaponSet(Object& place, Content& content); // two rows along x, around the place

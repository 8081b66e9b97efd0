// Marks over somebody's head.
#pragma once

class CharacterStatus;
class Object;

Object* HeadOf(CharacterStatus& who);     // none without a running body
Object* HeadBoneOf(CharacterStatus& who); // by which it grows: an animal's Headtrm only holds hats

void ShowSleepMark(Object& who); // until it is hidden
void HideSleepMark(Object& who);

// For two seconds, if the player wants to see such marks and the person is alive.
void ShowLikingMark(CharacterStatus& who, int like); // an arrow up or down
void ShowMoodMark(CharacterStatus& who, int mood);   // a happy or an angry face

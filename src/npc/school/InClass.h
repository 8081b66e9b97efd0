// Who teaches where somebody is. By the timetable a teacher teaches already on the way there.
#pragma once

#include "math/Vec.h"

class Object;

bool Teaches(const Object& teacher);
bool TeachesLater(const Object& who);                // today
bool IsInClassOf(const Object& teacher, Vec3 place); // next door is another class
const Object* TeacherAt(Vec3 place);                 // none: no lesson is on there

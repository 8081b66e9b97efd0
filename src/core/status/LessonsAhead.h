// The lessons of the pupil who is played: today's, and after school those of the next day.
#pragma once

#include "engine/ui/Widget.h"

void AddLessonsAhead(ui::Widget& to);

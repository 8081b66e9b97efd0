// A stage with a hurdle, and a figure on it that goes and looks where the player points.
#pragma once

class Content;
class Object;

void AddFollower(Object& stage, Content& content);

// Things to play with: a straw figure to fence with, tins to knock over and a water pistol.
#pragma once

class Content;
class Object;

void AddPlaythings(Object& place, Content& content);

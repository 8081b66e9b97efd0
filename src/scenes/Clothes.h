// Gives the town what it takes to dress its people.
#pragma once

class Content;
class Object;

void AddWardrobe(Object& centre, Content& content);

// Brings to life the chains of bones that the art has put into hair and props.
#pragma once

class Object;
class YureManager;

// What hangs on the chains.
enum class Fabric { Hair, Tongue, Kite, Flag, Banner, Pennants };

YureManager& LetSway(Object& root, Fabric fabric);
// Hair, with head and back in its way, and clothes. What is short gets nothing.
void LetFigureSway(Object& figure);

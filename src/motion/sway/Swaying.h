// Brings to life the chains of bones that the art has put into hair and props.
#pragma once

class Object;
class YureManager;

// What hangs on the chains.
enum class Fabric { Hair, Tongue, Kite, Flag, Banner };

YureManager& LetSway(Object& root, Fabric fabric);
// With head and back in its way. Short hair gets nothing.
void LetHairSway(Object& figure);

// Brings to life the chains of bones that the tailor has put into clothes.
#pragma once

class Object;

void LetClothesSway(Object& figure); // hems, capes, scarves, sleeves; tight ones get nothing

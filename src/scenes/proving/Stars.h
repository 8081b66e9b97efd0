// Stars that fly off where something soft hits somebody.
#pragma once

class Content;
class Object;

Object& AddStars(Object& to, Content& content); // for an ObjectPool to take

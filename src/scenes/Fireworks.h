// Five kinds of rocket, and the points that they climb from.
#pragma once

class FireWorksManager;
class Object;
class Resources;

void RegisterFireworks(Resources& resources);
FireWorksManager& AddFireworks(Object& to);

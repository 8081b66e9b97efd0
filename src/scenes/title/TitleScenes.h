// The title, and the two scenes on the way from it into the town.
#pragma once

class Content;
class Scenes;

void RegisterTitleScenes(Scenes& scenes, Content& content);

// The title, the creator, and the two scenes on the way into the town.
#pragma once

class Content;
class Scenes;

void RegisterTitleScenes(Scenes& scenes, Content& content);

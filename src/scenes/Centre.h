// What every scene has in which somebody is played: the centre, its managers and its canvases.
#pragma once

class Content;
class Scene;
class SystemManager;

SystemManager& AddCentre(Scene& scene, Content& content); // the scene adds who is played

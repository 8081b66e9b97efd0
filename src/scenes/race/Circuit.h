// The four streets round the school as a race track: barriers, the line, the racing line and the
// grid.
#pragma once

class AgentRaceManager;
class Content;
class Scene;

AgentRaceManager& AddCircuit(Scene& scene, Content& content); // with its starter

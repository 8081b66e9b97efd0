// Police cars that wait out of sight until an officer needs them.
#include "engine/objects/Scene.h"
#include "npc/fights/PoliceManager.h"
#include "props/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "vehicles/police/AgentPolice.h"

void FitPoliceCars(const TownSite& site) {
    Object& garage = site.scene.Add("PatoCars");
    Object& home = site.Point("SpawnPointKoban[0]");
    for (int i = 0; i < 2; ++i) {
        const Ref<Object> car = AddProp(garage, "Scene/PatoCar(AI)", home.Position(), home.Angles().y);
        if (!car) continue;
        car->Get<AgentPolice>()->Home = home;
        car->SetActive(false);
        PoliceManager::Instance()->PatoCars.emplace_back(car);
    }
}

// The dents in a car's body.
#pragma once

#include "engine/objects/Object.h"

class MeshRenderer;
struct MeshData;

class VehicleDamage : public ComponentOf<VehicleDamage> {
public:
    void Dent(Vec3 point, Vec3 blow); // in the world; metres a second that the blow has taken
    void Repair();

private:
    struct Panel {
        Ref<MeshRenderer> renderer;
        std::shared_ptr<const MeshData> whole;
    };
    void FindPanels();
    static void Dent(const Panel& panel, Vec3 point, Vec3 depth);

    std::vector<Panel> panels_; // none before the first dent
};

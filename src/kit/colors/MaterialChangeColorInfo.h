// Which colours of a thing a player may change: of clothes, hair, glasses, props, vehicles. Whoever
// changes one sets the _Color of its material.
//   girl.Get<MaterialChangeColorInfo>()->m_mate[0]->Set("_Color", Vec4{1, 0.4f, 0.4f, 1});
#pragma once

#include "engine/objects/Object.h"
#include "math/Color.h"
#include "math/Vec.h"

#include <memory>
#include <vector>

class Material;

struct ColorList {
    std::vector<std::shared_ptr<Material>> m_mate; // the main colour, the second one ...
    std::vector<Vec4> StartColor;                  // of these; the last one serves the rest
    Ref<Object> HairAcce, Mask, BodyAcce; // what an outfit brings for the head and the back
    bool SetStartColorFlag = false;       // it begins in its start colours
    // The materials are its own. Otherwise all things that share them change together.
    bool MakeInstance = false;
};

class MaterialChangeColorInfo : public ComponentOf<MaterialChangeColorInfo>, public ColorList {
public:
    bool SetStartColor(); // false: it has none
    void TakeOwnMaterials();

    void Created() override;
};

// Gives a thing another main colour. One without such parts takes the colour as a whole.
void Dye(Object& thing, Color color);

// The colour of a thing, and what it is made of. All of it shows at once, lasts as long as the
// thing does, and can be taken back.
//   SetItemColor(*bench, Vec4{Channels(0x2f6f8f), 1});
//   ChangeMaterial(*bench, PropsMateType::MarbleDairiseki);
//   ChangeMaterialUV(*bench, {0.5f, 0.5f}, false);
#pragma once

#include "editor/materials/PropsMaterials.h"
#include "engine/objects/Object.h"

class MeshRenderer;
class ParticleSystem;

// What the player has chosen for one thing.
struct ItemLook {
    bool Changed = false; // it has a colour of its own
    Vec4 color{1, 1, 1, 1};
    bool MateChanged = false;
    PropsMateType mateType = PropsMateType::None;
    Vec2 mateUV{1, 1}, mateOffset; // how often its picture repeats, and how far it is shifted
};

class ColorChangedScript : public ComponentOf<ColorChangedScript>, public ItemLook {
public:
    void Show(); // after a change
    void Started() override { ShowClouds(); }

private:
    struct Original { // of a part
        Ref<MeshRenderer> part;
        std::shared_ptr<const MeshData> mesh;
        std::shared_ptr<Material> material;
    };
    struct Cloud {
        Ref<ParticleSystem> system;
        Color start, end;
    };
    void KeepOriginals();
    void ShowMaterial();
    void ShowClouds();

    bool isKept_ = false;
    std::vector<Original> OriginalMate;
    std::vector<Cloud> clouds_;
    std::vector<Vec4> dyes_; // of its MaterialChangeColorInfo
    std::shared_ptr<Material> mate_;
    PropsMateType shownMate_ = PropsMateType::None;
};

ItemLook LookOf(const Object& item);
void SetLook(Object& item, const ItemLook& look); // all at once

bool HasChangedItemColor(const Object& item);
Vec4 GetItemColor(const Object& item); // white if it has none
void SetItemColor(Object& item, Vec4 color);
void ResetItemColor(Object& item);

bool CanChangeMaterial(const Object& item); // not words, fire, steam and petals
void ChangeMaterial(Object& item, PropsMateType mateType);
void ChangeMaterialUV(Object& item, Vec2 by, bool Add = true);
void ChangeMaterialUVoffset(Object& item, Vec2 by, bool Add = true);

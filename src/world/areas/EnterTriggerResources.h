// On a trigger: things that are only there while the main camera is inside. They come one a frame,
// behind the mark that the game is busy if the player waits for them.
#pragma once

#include "world/areas/ResoucesManager.h"

struct CopyTarget;

class EnterTriggerResources : public ComponentOf<EnterTriggerResources> {
public:
    std::vector<std::string> ResourceObjs; // paths of templates
    // Where the thing of the same index goes, as far as they reach. A turn adds to the template's.
    std::vector<Vec3> Pos, Rotate;
    std::vector<Ref<Object>> Trms; // count more than both
    bool ObjSizeFitTrm = false;

    ResoucesManager::typeID mType = ResoucesManager::typeID::None; // whose list it fills
    bool In = true, Exit = true;                                   // whether it loads, and unloads
    bool IsAwaited = true;                                         // else it comes without the mark
    bool Character = false; // who has left its place or has fallen stays

    std::vector<Ref<Object>> objs; // a slot for each path, unless it has a type
    bool isLoading = false;

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
    void Disabled() override { isLoading = isLoading && object->IsActive(); }

private:
    Routine VisibleStart(int run);
    Routine UnVisibleStart(int run);
    std::vector<Ref<Object>>& Slots();
    Object* Make(size_t index) const;
    const Object* TrmOf(size_t index) const;
    CopyTarget PlaceOf(const Object& original, size_t index) const;
    bool IsInUse() const;
    bool Stays(const Object& thing) const;

    int run_ = 0; // only the latest routine goes on
};

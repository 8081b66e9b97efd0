// What the studio changes of somebody: their name, colours, eyes, pattern, the size of the head,
// and how hats and masks sit. It shows at once. Of who is played, colours, patterns and the size of
// the head are saved with the game; anybody else's last until one is loaded.
#pragma once

#include "core/Manager.h"
#include "creator/CharaLook.h"

class Looks;
class Material;

class LookEditor : public ManagerOf<LookEditor> {
public:
    static constexpr float kLeastHead = CharaLook::kLeastHead / 100.f,
                           kMostHead = CharaLook::kMostHead / 100.f;

    // What the tab shows.
    LookPart Part = LookPart::Hair;
    size_t Slot = 0;     // of its colours
    float FacesFrom = 0; // units that the faces are scrolled down

    void SetName(const std::string& name); // empty: their own again

    // Colours, by the numbers of Palette(); of eyes, by those of art::EyeColor.
    size_t ColorsOf(LookPart part) const; // how many can be changed
    bool IsChosen(LookPart part, size_t slot, int number) const;
    void ChangeColor(LookPart part, size_t slot, int number); // kOwn: as it came
    void ChangeEyeMate(int number);

    size_t Patterns() const;
    void ClothUVOffsetSet(); // the next one

    float HeadScale() const;
    void SetHeadScale(float add); // within bounds
    void ResetHeadScale() { SetHeadScale(1 - HeadScale()); }

    // What can be taken off and put elsewhere.
    enum class Thing { Hat, Mask, Bag };
    bool Has(Thing thing) const;
    bool IsShown(Thing thing) const;
    void Show(Thing thing, bool isShown) { Show(Chara(), thing, isShown); }
    static void Show(Object& chara, Thing thing, bool isShown);
    Vec3 Moved(Thing thing) const; // from where it sits by itself
    void Move(Thing thing, Vec3 by);
    void PutBack(Thing thing) { Move(thing, -Moved(thing)); }

    void Started() override; // heads are as the player has left them

    void DeleteSaveData(); // the looks that the slot keeps; it asks first

private:
    void DeleteNow();
    Object& Chara() const;
    template <class F> void Keep(F choice) const; // in other clothes, too
    Looks* Person() const;
    std::shared_ptr<Material> MaterialOf(LookPart part, size_t slot) const;
};

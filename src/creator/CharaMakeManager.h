// The stage of the creator. The player dresses the two main characters there, turns them round and
// looks closer.
#pragma once

#include "core/Manager.h"
#include "creator/CharaLook.h"

class Camera;
class Cast;
class Figures;

class CharaMakeManager : public ManagerOf<CharaMakeManager> {
public:
    static constexpr int kBoy = 0, kGirl = 1;

    // They stand where the stage is, and the camera looks along it. Figures and cast must stay.
    static CharaMakeManager& AddTo(Object& stage, Figures& figures, const Cast& cast);

    int CharaNum = kGirl; // who is being dressed

    const CharaLook& Look() const { return CharaLooks::Live()[size_t(CharaNum)]; }
    art::Person PersonIn(const CharaLook& look) const;
    const art::Wardrobe& Wardrobe() const;

    void ChangeGender();
    bool Change(LookPart part, int number); // false if the clothes leave no room for it
    std::string Name() const;
    void SetName(const std::string& name) { Live().Cname = name; }

    // How many colours of the part the player may change, and which one it has now.
    size_t ColorsOf(LookPart part) const;
    int ColorOf(LookPart part, size_t slot) const { return Look().ColorOf(part, slot); }
    // Chosen again, it gives way to the thing's own.
    void ChangeColor(LookPart part, size_t slot, int color);
    size_t Patterns() const;
    bool IsHeadFree() const; // the clothes hide nothing of it
    void ClothUVOffsetSet(); // the next pattern

    void CameraTargetToBody() { isClose_ = false; }
    void CameraTargetToFace() { isClose_ = true; }
    void Turn(float degrees) { turn_ += degrees; }

    void Created() override;
    void Started() override;
    void Frame() override;
    void Disabled() override; // also when the program ends: whatever they look like is saved

private:
    CharaLook& Live() { return CharaLooks::Live()[size_t(CharaNum)]; }
    const art::Outfit* Outfit() const;
    Object* Body() const { return bodies_[size_t(CharaNum)].Get(); }
    void Dress();
    void Move(const char* state);
    void Glide(float seconds);

    Figures* figures_ = nullptr;
    const Cast* cast_ = nullptr;
    Ref<Camera> camera_;
    std::array<Ref<Object>, 2> bodies_;
    bool isClose_ = false;
    float close_ = 0;             // 0..1, how close the camera has come
    float turn_ = 0, turned_ = 0; // degrees: wanted, and as far as it has come
};

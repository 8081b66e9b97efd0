// Which renderers the cameras see, also without a picture, and what a picture needs to know of the
// world.
#pragma once

#include "engine/objects/Ref.h"
#include "engine/render/Environment.h"
#include "math/Vec.h"

#include <filesystem>
#include <unordered_map>
#include <vector>

struct Bounds;
class Camera;
class Light;
class MeshRenderer;
class Object;
class ParticleSystem;

class Visibility : public Tracked {
public:
    Environment environment;
    Vec2 pixels{1280, 720}; // of the window
    // False: no picture is ever made, so whatever only looks nice may rest.
    bool isLookedAt = true;
    std::filesystem::path photo; // wanted: whoever draws next writes it, without the interface
    bool isPhotoLost = false;    // it could not be written

    Visibility();
    ~Visibility();
    void Advance(); // tells objects that come into view or leave it

    Camera* Main() const;    // the first one of the window
    Camera* Filming() const; // some other place, into a texture; maps are not meant
    const std::vector<Camera*>& Cameras() const { return cameras_; } // in order
    const std::vector<Light*>& Lights() const { return lights_; }
    const std::vector<ParticleSystem*>& Particles() const { return particles_; }

    std::vector<const MeshRenderer*> Within(const Bounds& space) const; // running, seen or not

    // For whoever draws: each place holds one running renderer or none, and a number that differs
    // after every change of it. The first place stays empty.
    struct Slot {
        MeshRenderer* renderer = nullptr;
        uint32_t version = 0;
    };
    const std::vector<Slot>& Slots() const { return slots_; }

private:
    friend class Camera;
    friend class Light;
    friend class MeshRenderer;
    friend class ParticleSystem;
    enum class In : uint8_t { None, Part, All };
    struct View;  // what one camera sees
    struct Box;   // around one renderer
    struct Block; // the renderers of one layer in one piece of the land

    void Join(MeshRenderer& renderer);
    void Leave(MeshRenderer& renderer);
    void Changed(MeshRenderer& renderer);
    void Join(Camera& camera) { cameras_.push_back(&camera); }
    void Leave(Camera& camera) { std::erase(cameras_, &camera); }
    void Join(Light& light) { lights_.push_back(&light); }
    void Leave(Light& light) { std::erase(lights_, &light); }
    void Join(ParticleSystem& system) { particles_.push_back(&system); }
    void Leave(ParticleSystem& system) { std::erase(particles_, &system); }

    void TakeMoved();
    bool CanWait(uint32_t object) const; // by its index
    bool LookAround(); // true if any camera sees another part of the world than before
    void Place(uint32_t slot);
    void TakeOut(uint32_t slot);
    In Seen(Vec3 center, Vec3 half, const Block& block) const;
    void Look(Block& block);
    void Show(uint32_t slot, bool isSeen);
    void Tell();

    std::vector<Camera*> cameras_;
    std::vector<Light*> lights_;
    std::vector<ParticleSystem*> particles_;
    std::vector<View> views_;
    std::vector<Slot> slots_;
    std::vector<Box> boxes_; // of each slot
    std::vector<uint32_t> free_, moved_;
    struct Holder {
        uint32_t first = 0; // renderer
        uint32_t told = 0;  // the generation of the object that knows it is seen
    };
    std::vector<Holder> holders_; // by the object's index
    std::unordered_map<uint64_t, Block> blocks_;
    std::vector<Ref<Object>> turned_; // came into view or left it
    uint32_t frame_ = 0;
};

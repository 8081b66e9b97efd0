/*
 * Sets up the town's switches and joins each to the thing it works on. AddSwitchPost builds the
 * post and answers its reach, a trigger volume below it, and the callers add the component that
 * acts to that reach and not to the post. The targets are looked up by name in the site while the
 * switches are built. The blackboards have no post: their manager gets its places first and then
 * the writings that hang there.
 */
#include "scenes/town/switches/SwitchPlaces.h"

#include "core/SystemManager.h"
#include "core/controls/ActionPrompts.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavGround.h"
#include "engine/objects/Scene.h"
#include "kit/Layers.h"
#include "kit/services/Volumes.h"
#include "npc/teaching/Lessons.h"
#include "props/Props.h"
#include "world/SchoolItagakiManager.h"
#include "world/breaking/ObjHealth.h"
#include "world/rides/YuenchiSwitchSpeedTrigger.h"
#include "world/switches/CurtainOpen.h"
#include "world/switches/SwitchSelectTrigger.h"

Object& AddReach(Object& thing, std::string name) {
    // Together with the child's own offset the volume spans z from -1.7 to 0.5 of the thing, so it
    // stands mostly in front, and y from 0 to 2.
    return MakeVolume(thing.AddChild(std::move(name), {0, 0, -0.9f}), {2, 2, 2.2f}, {0, 1, 0.3f});
}

Object& AddSwitchPost(Object& to, std::string name, const std::string& path, Vec3 at, float yaw) {
    Object& post = *AddProp(to, path, at, yaw);
    post.SetLayer(Layer::Prop);
    // Keeps walkers from planning a way through the post.
    post.Add<NavSurface>().Area = kNavBlocked;
    post.Add<ObjHealth>();
    // The mark joins the list of the prompts, so the model at the path needs a child of that name.
    System().prompts->HideUIsList.push_back(post.Child("Mark"));
    return AddReach(post, std::move(name));
}

void AddStageCurtain(Object& to, const TownSite& site) {
    const Object& curtain = site.Mover("Stage curtain");
    AddSwitchPost(to, "Curtain switch", "Scene/SwitchCurtain",
                  site.In("gym_floor", {8.05f, 0, 44.2f}), 0)
        .Add<CurtainOpen>([&](CurtainOpen& its) {
            its.jikuType = CurtainOpen::JikuType::X;
            // Both halves hang directly below the curtain and are handed over left first.
            its.ChangeTrm = {curtain.Child("CurtainL"), curtain.Child("CurtainR")};
        });
}

void AddSwingSpeed(Object& to, const TownSite& site) {
    AddSwitchPost(to, "Swing switch", "Scene/SwitchSpeed", {-152.6f, 7.8f, -56.5f}, -90)
        .Add<SwitchSelectTrigger>([&](SwitchSelectTrigger& its) {
            its.Atype = ActionSwitchType::SwingSpeed;
            its.gobj = {site.Thing("Attractions").Below("Scene/SwingShip")->Below("Swing")};
        });
}

void AddRideSpeeds(Object& to, const TownSite& site) {
    // The numbers are part of the names in the site and skip [2]; each one has to stay with its
    // ride.
    constexpr std::pair<const char*, const char*> kRides[] = {
        {"Scene/CoffeeCups", "[0]"}, {"Scene/BigWheel", "[1]"}, {"Scene/Carousel", "[3]"}};
    for (const auto& [path, number] : kRides) {
        // The same number names the place and the post: the carousel's stands at
        // "YuenchiSwitchSpeedTrigger[3]" and is called "Speed switch[3]".
        const Object& spot = site.Point("YuenchiSwitchSpeedTrigger" + std::string(number));
        AddSwitchPost(to, std::string("Speed switch") + number, "Scene/SwitchSpeed",
                      spot.Position(), spot.Angles().y)
            .Add<YuenchiSwitchSpeedTrigger>()
            .Aclip = site.Thing("Attractions").Below(path)->Get<Animator>();
    }
}

// The day begins with what the teachers have left on four of the boards.
void AddBlackboards(Object& to, const TownSite& site) {
    Object& school = to.AddChild("Blackboards");
    school.Add<Lessons>();
    auto& boards = school.Add<SchoolItagakiManager>();
    // Has to come before any writing, because write reads its place from this list.
    for (size_t i = 0; i < boards.ItagakiPos.size(); ++i)
        boards.ItagakiPos[i] = site.Point("ItagakiPos[" + std::to_string(i) + "]");
    constexpr size_t kPieces = 3; // of a lesson
    const auto write = [&](const char* path, size_t board) {
        const Ref<Object> writing =
            AddProp(school, path, boards.ItagakiPos[board]->LocalPosition(), -90);
        const auto& pieces = writing->Child("Chalk")->Children();
        // Shows the first three pieces of chalk and hides the rest; a board with three or fewer
        // keeps them all.
        for (size_t i = kPieces; i < pieces.size(); ++i) pieces[i]->SetActive(false);
        return writing;
    };
    // The second number is the board's index in ItagakiPos, which therefore needs at least five
    // places. Board 1 starts without writing.
    boards.Itagaki_Sugaku = write("Scene/Itagaki_Sugaku", 0);
    boards.Itagaki_Eigo = write("Scene/Itagaki_Eigo", 2);
    boards.Itagaki_Kokugo = write("Scene/Itagaki_Kokugo", 4);
    boards.Itagaki_Kokugo2 = write("Scene/Itagaki_Kokugo2", 3);
}

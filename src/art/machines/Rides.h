// The amusement park. Turning parts are nodes of their own; places to sit are named SitPoints[n].
#pragma once
#include "art/shapes/Forms.h"

namespace art {

constexpr float kLegs = 0.46f; // from a floor up to a bench: room for long legs

// A hidden node for what shines at night. One called "Rainbow" is white, and the game colours it.
Mesh& NightLights(Model& v, std::string name, std::string_view parent = {});
void Bulbs(Mesh& m, Vec3 from, Vec3 to, int count, float radius);

Model BigWheel();
Model CoffeeCups();
Model Carousel();
Model FreeFall();
Model Balloon();
Model SwingShip();
Model RotatingStage();

// The coaster's line: closed, smooth, banked; one stretch turns riders upside down.
class Line {
public:
    explicit Line(std::span<const Vec3> points);
    float Length() const { return float(place_.size()) * kStep; }
    Mat4 At(float metres) const;     // on the rails: z along the track, y away from it
    float Speed(float metres) const; // metres a second: what the height leaves
    static constexpr float kStep = 0.5f;

private:
    std::vector<Mat4> place_;
    float top_ = 0; // where the chain lets go
};
std::span<const Vec3> CoasterPlan(); // the town plan's line, in world coordinates
Model CoasterTrack();
Model CoasterCar(bool first);

Model HauntedFront();
Model HauntedSeat(std::string_view which); // "ObakeIsu" chair, "ObakeKagami" mirror, "ObakeKanoke"
                                           // coffin, "ObakeMokuba" rocking horse

Model PlaySlide();
Model Seesaw();
Model PlaySwings();
Model Catapult();
Model Trampoline();

Model Barrier();
Model CheckPoint();
Model BallGoal(Color team);
Model ArcheryTarget();

Model ShopCurtain(const char* sign, Color cloth);
// Of the lift: how wide it opens, and how far its two pairs of leaves are from the car's middle.
constexpr float kLiftDoorway = 1.36f, kLiftCarLeaves = 1.19f, kLiftLandingLeaves = 1.34f;
Model LiftCar();
Model LiftDoor(int floor);

} // namespace art

// Somebody who drives about the town for ever: along its roads, on the left, and round a corner
// now and then.
#pragma once

#include "art/town/Plan.h"
#include "engine/time/Random.h"
#include "kit/vehicles/VehicleController.h"

#include <deque>

// Roads as rows of points about 5 m apart. Crossings are not stored: two roads meet wherever their
// points come close enough, which Beside works out on each call.
class RoadMap {
public:
    struct Spot { // on a road's middle line
        size_t road = 0, index = 0;
        bool operator==(const Spot&) const = default;
    };
    explicit RoadMap(const art::town::Plan& plan) {
        for (const art::town::Road& road : plan.roads)
            if (road.kind == "road" && road.id != "tunnel") // which leads nowhere
                lines_.push_back(Divided(road.line));
        // In front of a dead end there is room to turn round.
        for (size_t road = 0; road < lines_.size(); ++road) {
            // Beside looks through all roads, so this can only begin when every line is in. A dead
            // end loses four points, about 20 m; a line dead at both ends needs more than eight.
            std::vector<Vec3>& line = lines_[road];
            if (Beside({road, line.size() - 1}).empty()) line.resize(line.size() - kRoom);
            if (Beside({road, 0}).empty()) line.erase(line.begin(), line.begin() + kRoom);
        }
    }
    const std::vector<Vec3>& Line(size_t road) const { return lines_[road]; }
    size_t Size() const { return lines_.size(); }
    // Gives at most one spot for each other road, its nearest point, if that is less than 4 m
    // away. No line may be empty.
    std::vector<Spot> Beside(Spot spot) const { // on other roads
        std::vector<Spot> found;
        const Vec3 at = lines_[spot.road][spot.index];
        for (size_t road = 0; road < lines_.size(); ++road) {
            if (road == spot.road) continue;
            const auto nearest = std::ranges::min_element(
                lines_[road], {}, [&](Vec3 point) { return Distance(point, at); });
            if (Distance(*nearest, at) < kStride * 0.8f)
                found.push_back({road, size_t(nearest - lines_[road].begin())});
        }
        return found;
    }

private:
    static constexpr float kStride = 5;
    static constexpr int kRoom = 4; // strides

    // Corners stay where they are and the stretches between them are divided evenly. 12 m become
    // two parts of 6 m, 13 m three of 4.3 m, and a very short stretch stays one part.
    static std::vector<Vec3> Divided(const std::vector<Vec3>& line) {
        std::vector<Vec3> all{line.front()};
        for (size_t i = 0; i + 1 < line.size(); ++i) {
            const int parts = std::max(int(Distance(line[i], line[i + 1]) / kStride + 0.5f), 1);
            for (int part = 1; part <= parts; ++part)
                all.push_back(Blend(line[i], line[i + 1], float(part) / float(parts)));
        }
        return all;
    }
    std::vector<std::vector<Vec3>> lines_;
};

// Keeps a queue of points ahead of the car: Plan fills it at the far end, Drive drops those that
// are passed and steers for one further on. The map and the random numbers are held by reference
// and must outlive the motorist.
class Motorist {
public:
    float hurry = 4; // metres a second squared in curves
    float most = 20; // metres a second

    Motorist(VehicleController& car, const RoadMap& map, size_t road, Random& random)
        : car_(car), map_(map), random_(random), next_{road, map.Line(road).size() / 2} {
        // Has to come before PutAt, which needs the first two points of the way. The start is the
        // middle of the given road.
        Plan();
        car.PutAt(way_[0] + Vec3{0, 0.3f, 0}, Facing(Level(way_[1] - way_[0])));
    }

    VehicleController& Car() const { return *car_; }
    // Distance to the next point of the way, which grows when the car has lost it.
    float Astray() const { return Distance(car_->object->Position(), way_.front()); }

    void Drive(float seconds) {
        const Vec3 at = car_->object->Position();
        const float speed = car_->Speed();
        while (way_.size() > 2 && Distance(way_[1], at) < Distance(way_[0], at)) way_.pop_front();
        Plan();
        // Aims 0.7 s ahead but at least 5 m: at 20 m/s that is 14 m. A positive angle means the
        // aim lies to the right.
        const Vec3 aim = car_->object->ToLocal(Ahead(std::max(5.f, std::abs(speed) * 0.7f)));
        const float angle = std::atan2(aim.x, aim.z) * 180 / kPi;
        if (std::abs(angle) > 100 && std::abs(speed) < 9) return TurnRound();
        // Two seconds in a row below 0.5 m/s count as stuck and start 1.8 s of backing up. The
        // wheel is then turned away from the aim, because in reverse that swings the nose towards
        // it.
        stuck_ = std::abs(speed) < 0.5f ? stuck_ + seconds : 0;
        if (stuck_ > 2) backing_ = 1.8f, stuck_ = 0;
        if ((backing_ -= seconds) > 0) {
            car_->steer = angle > 0 ? -1 : 1;
            car_->throttle = -0.7f;
            return;
        }
        // Full lock from 25 degrees on.
        car_->steer = std::clamp(angle / 25, -1.f, 1.f);
        const float wanted =
            std::abs(angle) > 40 ? std::min(SafeSpeed(speed), 6.f) : SafeSpeed(speed);
        // Full gas or full brake once the speed is 2 m/s off; in between it eases.
        car_->throttle = std::clamp((wanted - speed) / 2, -1.f, 1.f);
    }

private:
    // By hand, as at a dead end.
    void TurnRound() {
        // Looks for a fold, where one leg runs against the one before, and drops the way up to and
        // including it, so the car is set down already facing back. It reads up to way_[4], so
        // Plan must have run.
        for (size_t i = 3; i > 0; --i)
            if (Dot(way_[i] - way_[i - 1], way_[i + 1] - way_[i]) < 0) {
                way_.erase(way_.begin(), way_.begin() + long(i) + 1);
                break;
            }
        car_->PutAt(way_[0] + Vec3{0, 0.2f, 0}, Facing(Level(way_[1] - way_[0])));
    }
    // The way goes on; where another road begins it may turn into that.
    void Plan() {
        // Forty points are about 200 m, far enough for SafeSpeed to see the corners coming.
        while (way_.size() < 40) {
            const std::vector<Vec3>& line = map_.Line(next_.road);
            const bool isEnd = ahead_ ? next_.index + 1 >= line.size() : next_.index == 0;
            const Vec3 from = line[next_.index];
            // At an end another road is taken whenever there is one, elsewhere one time in three.
            // since_ keeps it from turning straight back at the crossing it has just used.
            if (const auto others = map_.Beside(next_);
                !others.empty() && since_ > 6 && (isEnd || random_.Range(0, 3) == 0)) {
                next_ = others[size_t(random_.Range(0, int(others.size())))];
                const size_t size = map_.Line(next_.road).size();
                // Near either end of the new road it heads for the longer part; elsewhere chance
                // decides.
                ahead_ = next_.index < 3 || (next_.index + 3 < size && random_.Range(0, 2) == 0);
                since_ = 0;
            } else if (isEnd) {
                ahead_ = !ahead_; // turns round
            }
            ++since_;
            next_.index = ahead_ ? next_.index + 1 : next_.index - 1;
            const Vec3 to = map_.Line(next_.road)[next_.index];
            const Vec3 heading = Normalize(Level(to - from));
            // To the left of the middle line: heading along +z shifts the point 1.75 m towards -x.
            way_.push_back(to + Vec3{-heading.z, 0, heading.x} * 1.75f);
        }
    }
    // Gives the first point that lies beyond the distance, not a place between two points, or the
    // last one if the way is shorter.
    Vec3 Ahead(float metres) const {
        Vec3 last = car_->object->Position();
        for (const Vec3& point : way_) {
            metres -= Distance(point, last);
            last = point;
            if (metres < 0) break;
        }
        return last;
    }
    // Each bend allows a speed, and farther off the car may be faster by what it can brake at 5
    // m/s². A right angle allows 3.6 m/s; seen from 24 m away that makes 14.6. It looks farther
    // the faster it goes, and never asks for less than 3.
    float SafeSpeed(float speed) const {
        float safe = most, metres = 0;
        for (size_t i = 1; i + 1 < way_.size(); ++i) {
            const Vec3 in = way_[i] - way_[i - 1], out = way_[i + 1] - way_[i];
            metres += Length(in);
            const float bend = AngleBetween(Facing(Level(in)), Facing(Level(out)));
            const float corner = std::sqrt(hurry * 5 / std::max(Rad(bend), 0.01f));
            safe = std::min(safe, std::sqrt(corner * corner + 2 * 5 * std::max(metres - 4, 0.f)));
            if (metres > speed * speed / 8 + 10) break;
        }
        return std::max(safe, 3.f);
    }

    Ref<VehicleController> car_;
    const RoadMap& map_;
    Random& random_;
    RoadMap::Spot next_;
    bool ahead_ = true;
    int since_ = 0;
    std::deque<Vec3> way_;
    float stuck_ = 0, backing_ = 0;
};

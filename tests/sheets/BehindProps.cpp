// Puts each large prop of the studio before the player, turns the view round both, and tells behind
// which of them little of the player shows.
//   build/release/tests/BehindProps [number of the first] [of the last]
#include "../scenes/LookingRound.h"
#include "HiddenDisplay.h"
#include "LivingTown.h"
#include "editor/props/ItemNumbers.h"
#include "editor/props/PlacedProps.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Picture.h"

#include <cstdio>
#include <cstdlib>

namespace {

// Finds props that hide the player from the camera, by counting pixels. main hands the numbers of
// props one by one to Lawn::Try, which puts the player back on this spot, places the prop and
// looks from eight sides. For each side it compares how much of the player shows with the prop and
// without it. The props are removed after each try, so that the next one stands alone.
constexpr Vec3 kLawn{58, 0, -73.5f};

class Lawn {
public:
    Lawn() {
        // Without shadows and bloom the player changes few pixels beyond the body, so the
        // difference of two pictures is close to the body itself.
        picture_.SetQuality({.hasShadows = false,
                             .hasOcclusion = false,
                             .hasBloom = false,
                             .samples = 0,
                             .hasSimpleSurfaces = true});
        game_.world.Find("Townspeople")->SetActive(false);
        // Has to be the same kind that main asks NumbersAt for, as the numbers are looked up under
        // it.
        PlacedProps::Instance()->itemParentType = ItemParentType::Props;
    }
    void Try(int number) {
        look_.Put(kLawn, 0);
        look_.Run(0.5f);
        PlacedProps& props = *PlacedProps::Instance();
        const Object* prop = props.SetItemObj(look_.Player(), number);
        if (!prop || !IsLarge(*prop)) return props.RemoveAll();
        // Eight turns of 45 degrees make the full circle.
        for (int i = 0; i < 8; ++i) {
            look_.Run(1);
            const int seen = PixelsOfPlayer();
            // The game does not advance between the two counts, so pose and view are the same and
            // only the prop differs.
            for (const Ref<Object>& one : props.PropslistObjs) one->SetActive(false);
            const int all = PixelsOfPlayer();
            for (const Ref<Object>& one : props.PropslistObjs) one->SetActive(true);
            // With 101 pixels in all, 50 seen pass and 49 are reported. A view without any of the
            // player reports nothing.
            if (seen < all / 2)
                std::printf("%d %s: %d of %d pixels, looking to %.0f\n", number, prop->name.c_str(),
                            seen, all, look_.View().Yaw);
            look_.Turn(45, 0.3f);
        }
        props.RemoveAll();
        look_.Run(0.1f);
        std::fflush(stdout);
    }

private:
    static bool IsLarge(const Object& prop) {
        // One part alone has to be taller than 0.6 m; two of 0.4 m on top of each other do not
        // count.
        return std::ranges::any_of(prop.GetAllBelow<MeshRenderer>(), [](const auto* part) {
            return part->WorldBounds().Size().y > 0.6f;
        });
    }
    // Those that change as the player goes.
    int PixelsOfPlayer() {
        const std::vector<uint8_t> with = picture_.Pixels(game_);
        const auto show = [&](bool on) {
            for (auto* part : look_.Player().GetAllBelow<MeshRenderer>(Among::All))
                part->SetEnabled(on);
        };
        show(false);
        const std::vector<uint8_t> without = picture_.Pixels(game_);
        show(true);
        int changed = 0;
        for (size_t i = 0; i < with.size(); i += 4) {
            int by = 0;
            // Sums red, green and blue and skips the fourth byte. A change of 4 in each gives 12
            // and is ignored, 5 in one of them is enough.
            for (size_t c = i; c < i + 3; ++c) by += std::abs(with[c] - without[c]);
            changed += by > 12;
        }
        return changed;
    }

    // Members are built in this order and destroyed in reverse: the display outlasts picture and
    // game, and look_ needs game_ to be there.
    const HiddenDisplay display_;
    Picture picture_{{.width = 320, .height = 180}};
    LivingTown game_;
    LookingRound look_{game_};
};

} // namespace

int main(int count, char** words) {
    const int first = count > 1 ? std::atoi(words[1]) : 0,
              last = count > 2 ? std::atoi(words[2]) : 1 << 20;
    Lawn lawn;
    for (const int number : NumbersAt(ItemParentType::Props, PropsType::All))
        if (number >= first && number <= last) lawn.Try(number);
}

/*
 * Records each entering and leaving that a trigger volume reports and compares the record after
 * every change. The player walks, rides, is switched off or hands the game to another character,
 * and the room itself is switched off and on. Each entering has to be matched by one leaving,
 * whatever ended the stay.
 */
#include "core/places/PlayerTrigger.h"

#include "engine/physics/Collider.h"
#include "game/Centre.h"
#include "kit/services/Volumes.h"

namespace {

class Guestbook : public ComponentOf<Guestbook, PlayerTrigger> {
public:
    std::string lines;

    void Entered(Object& player) override { lines += "+" + player.name + " "; }
    void Left(Object& player) override { lines += "-" + player.name + " "; }
};

class PlayerTriggerTest : public CentreTest {
protected:
    PlayerTriggerTest() {
        player.name = "A";
        friend_.tag = "Character 1";
        friend_.Add<CharacterStatus>().ID = 9;
        system.ChangeCharacter[0] = friend_;
        Frames(2);
    }
    std::string Read() {
        Frames(3);
        // Empties the record while returning it, so each read tells only what happened since the
        // last.
        return std::exchange(book.lines, "");
    }

    Object& friend_ = game.world.Add("B", {50, 0, 0});
    // Spans x 9 to 11, y 0 to 3 and z -1 to 1. It must be declared before the book, which is added
    // to it.
    Object& room = AddVolume(game.world.Add("Volumes"), "Room", {{9, 0, -1}, {11, 3, 1}});
    Guestbook& book = room.Add<Guestbook>();
};

} // namespace

TEST_F(PlayerTriggerTest, WhoeverHasEnteredLeavesInWhateverWay) {
    const Vec3 inside{10, 0, 0}, outside{0, 0, 0};
    friend_.SetPosition(inside);
    EXPECT_EQ(Read(), "") << "is not played";
    friend_.SetPosition({50, 0, 0});
    player.SetPosition(inside);
    EXPECT_EQ(Read(), "+A ");
    EXPECT_EQ(Read(), "");
    player.SetPosition(outside);
    EXPECT_EQ(Read(), "-A ");

    // Only the wagon is moved, and the player is carried into the room as its child.
    Object& wagon = game.world.Add("Wagon");
    player.SetParent(&wagon);
    wagon.SetPosition(inside);
    EXPECT_EQ(Read(), "+A ") << "on a ride";
    player.SetParent(nullptr);
    player.SetActive(false);
    EXPECT_EQ(Read(), "-A ");
    player.SetActive(true);
    EXPECT_EQ(Read(), "+A ");
    room.SetActive(false);
    EXPECT_EQ(Read(), "-A ");
    room.SetActive(true);
    EXPECT_EQ(Read(), "+A ") << "switched on around the player";

    system.ChangeSelectCharacter(0, false);
    EXPECT_EQ(Read(), "-A ");
    friend_.SetPosition(inside);
    system.ChangeSelectCharacter(1, false);
    // Discards what the switch back reported, so that the last check sees one switch alone. Both
    // stand inside there, and the leaving has to come before the entering.
    Read();
    system.ChangeSelectCharacter(0, false);
    EXPECT_EQ(Read(), "-A +B ") << "both are inside";
}

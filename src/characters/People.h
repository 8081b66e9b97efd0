// Whole people and animals, by the name that the cast has for them. Each is a template, built when
// it is first wanted and copied from then on.
//   Object& bride = AddCharacter(*object, "MobGirl_Weding2facenum1", altar);
//   bride.Get<ChatEvent>()->str_Aisatu = "二人の愛は、誰にも邪魔させない！";
//   bride.Destroy(); // leaves nothing behind
#pragma once

#include "math/Vec.h"

#include <functional>
#include <memory>
#include <string>

class Cast;
class Figures;
class ItemTypes;
class Object;
class Resources;
namespace art {
struct Person;
}

// Under "People/..." their looks, under "Cast/..." all that they are. The cast must stay.
void RegisterPeople(Resources& resources, Figures& figures, const Cast& cast,
                    std::shared_ptr<const ItemTypes> items);
// From now on these looks are to be had by the path, with hair that sways.
void RegisterPerson(Resources& resources, Figures& figures, std::string path,
                    const art::Person& looks);

void ChangeLooks(Object& figure); // into those that its name has now
// The five are from now on as the player has made them in that slot.
void TakeLooksOf(int slot, const Cast& cast);

// Somebody else, whom the builder completes. The name is what stands at the end of the path.
void RegisterCharacter(Resources& resources, const std::string& path,
                       std::function<void(Object& root)> build);

// The name may stand at the end of a path: "Enemy/taitsu", "Scene/Dog". Looks alone:
Object& AddFigure(Object& to, const std::string& name, Vec3 at, float yaw = 0);
// With all abilities; it goes where its navigation agent leads it.
Object& AddCharacter(Object& to, const std::string& name, Vec3 at, float yaw = 0);
// Led by the player, with a camera behind.
Object& AddPlayer(Object& to, const std::string& name, Vec3 at, float yaw = 0);
// Gives a character all that the action button does, each with the words of its prompt.
void MakePlayable(Object& character);
// Of somebody of whom there is only one: saves the memory of the template.
void ForgetTemplate(const std::string& name);

// What each trade puts into its shop, between the counter and the door, and before it.
#pragma once
#include "art/shapes/Chance.h"
#include "art/shapes/Mesh.h"

namespace art::town::street {

struct Shop;

// Food.cpp
void Greengrocer(const Shop& shop);
void Butcher(const Shop& shop);
void Baker(const Shop& shop);
void TeaHouse(const Shop& shop);
void CoffeeHouse(const Shop& shop);
void NoodleShop(const Shop& shop);
void Grill(const Shop& shop);

// Goods.cpp
void Racks(const Shop& shop); // of whatever wares the shop has
void Florist(const Shop& shop);
void ToyShop(const Shop& shop);
void Clothes(const Shop& shop);
void ShoeShop(const Shop& shop);
void Instruments(const Shop& shop);
void Bicycles(const Shop& shop);

// Services.cpp
void PhotoStudio(const Shop& shop);
void Barber(const Shop& shop);
void Cinema(const Shop& shop);
void Arcade(const Shop& shop);
void Bank(const Shop& shop);
void PostOffice(const Shop& shop);
void Laundry(const Shop& shop);

constexpr Color kBright[] = {0xe5483a, 0xffc23a, 0x5fb7e8, 0x67b558, 0xf59bbb, 0xb88ae8};

// A place beside the door. Its back is at z = 0, the shop's wall.
struct Pitch {
    Mesh& m;
    Chance& dice;
    float wide = 1.8f, high = 0.9f; // what one walks round
};

// Displays.cpp
void Fruit(Pitch& at);
void Loaves(Pitch& at);
void Packets(Pitch& at);
void Bouquets(Pitch& at);
void TeaBench(Pitch& at);
void CapsuleToys(Pitch& at);
void ClothesRail(Pitch& at);
void ParkedBicycle(Pitch& at);
void MenuBoard(Pitch& at);
void BarberPole(Pitch& at);

} // namespace art::town::street

/*
 * Draws icons of any size from short texts of shapes and numbers on a grid of 24 by 24. Draw looks
 * the text up, Parse turns it into shapes once, and then DistanceToIcon is asked for each pixel
 * how far its middle lies from the icon's edge. Distances are negative inside, so shapes are
 * joined by the smaller value and cut by the larger of one and the other's negative. That distance
 * becomes the pixel's coverage, which gives smooth edges without a second pass. Nothing is kept
 * between calls; AsText stands apart and only encodes an icon's letter.
 */
#include "engine/ui/Icons.h"

#include "math/Numbers.h"
#include "math/Vec.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <utility>
#include <vector>

namespace ui {
namespace {

// Shapes, each a letter and numbers; y runs down, angles run clockwise from the right:
//   o x y r            disc            b x y x y r   box from corner to corner, round by r
//   l w x y x y ...    line, w wide    p r x y ...   polygon, round by r
//   a w x y r from to  arc, w wide
// Words before a shape:
//   -  cuts the next shape out         =  draws it once more, mirrored
//   *n draws it n times, turned        |  begins a layer in front, with a gap around it
struct Drawing {
    // The key that Draw searches by; the first entry that matches is used, so the order of the
    // table is free.
    Icon icon;
    const char* shapes;
};

// Words and numbers are parted by spaces, and pieces of a text that are split over lines need a
// space at the seam. A text must have a shape letter before its first number. Gear, for example,
// is a disc, then one tooth drawn eight times around the middle, then a smaller disc cut out of
// both. Coordinates may lie outside 0 to 24; what is out there just isn't seen. The order of
// shapes matters, because a cut takes away only what its layer has so far.
constexpr Drawing kDrawings[] = {
    {Icon::Menu, "l 3.2 4.5 6 19.5 6 l 3.2 4.5 12 19.5 12 l 3.2 4.5 18 19.5 18"},
    {Icon::Help, "a 3.2 12 8 4.6 190 395 l 3.2 15.7 10.6 12.6 12.8 12 15.2 o 12 20 2"},
    {Icon::Map,
     "p 1.2 2.5 6 9 3 15 6 21.5 3 21.5 18 15 21 9 18 2.5 21 - l 1.3 9 2 9 22 - l 1.3 15 2 15 22"},
    {Icon::Trophy, "p 1.4 6.5 2.5 17.5 2.5 16.5 11 13.5 14 10.5 14 7.5 11 b 10.6 13 13.4 18 0 "
                   "b 7 17 17 21.5 1.4 = a 2 6 6.8 3.2 60 290"},
    {Icon::Save,
     "p 2 2.5 2.5 17 2.5 21.5 7 21.5 21.5 2.5 21.5 - b 7 2 15 8 .8 b 11.6 3 13.6 6.8 .5 "
     "- b 6.2 12.6 17.8 22 1.2 b 7.6 14 16.4 22 .4"},
    {Icon::Clock, "o 12 12 10 - l 2.4 12 6.2 12 12 15.8 14.4"},
    {Icon::Mission, "l 2.8 5.5 3 5.5 21.5 p 1.2 7.2 3 20.5 3 17.3 7.8 20.5 12.6 7.2 12.6"},
    {Icon::Talk,
     "b 1.8 3 22.2 17 5.5 p .8 5.5 14 12.5 15 6 22 - o 7.2 10 1.6 - o 12 10 1.6 - o 16.8 10 1.6"},
    {Icon::Action,
     "l 3.3 10 7 10 15 l 3.1 13.6 12 13.6 15 l 3 17 13.2 17 16 b 8.4 13 18.5 22 3.6 "
     "l 3 9.8 18 6 14.6 - l .9 11.8 11 11.8 14 - l .9 15.3 12 15.3 14.4 a 1.8 10 6.8 4.6 190 350"},
    {Icon::Bag,
     "a 2.2 12 5 2.8 180 360 b 4 4.5 20 21.5 5 - b 7.6 12.4 16.4 18.6 1.6 b 9 13.8 15 17.2 .5 "
     "- l 1.5 9 8.4 15 8.4"},
    {Icon::Shop, "p 2 4.6 7.5 19.4 7.5 21.3 21.5 2.7 21.5 a 2.4 12 7 4.2 180 360 "
                 "- a 1.8 12 11.4 3.8 0 180"},
    {Icon::Attack, "b 3 4.5 21 17 4.6 b 7 15 17.6 22 2 - l 1.2 7.6 3 7.6 10 - l 1.2 12 3 12 10 "
                   "- l 1.2 16.4 3 16.4 10 | l 4 6 12.8 14 12.8"},
    {Icon::Aim, "a 2.6 12 12 7 0 360 *4 l 2.6 12 2 12 6.5 o 12 12 2"},
    {Icon::Weapon, "l 3.8 19.8 4.2 9.5 14.5 l 3 8.8 15.2 4 20 | l 2.8 5.6 11.4 12.6 18.4"},
    {Icon::Jump, "p 1.2 12 2 19.6 10 15 10 15 16 9 16 9 10 4.4 10 l 2.8 6 20.4 18 20.4"},
    {Icon::JetPack, "= b 5 2 10.8 14.4 2.9 b 10 5.6 14 8.4 .5 = p .6 1.6 14 4.2 8.6 4.2 14 = p 1 "
                    "5.6 17 10.2 17 7.9 22.4"},
    {Icon::Boost, "l 3.6 5 12 12 5 19 12 l 3.6 5 19.4 12 12.4 19 19.4"},
    {Icon::Dive, "p 1 12 14.4 5.8 7.8 9.6 7.8 9.6 2 14.4 2 14.4 7.8 18.2 7.8 a 2.5 12 18.4 3 0 180 "
                 "= a 2.5 6 18.4 3 180 360 = a 2.5 0 18.4 3 0 50"},
    {Icon::PutDown, "a 2 12 4 2.2 180 360 b 6 3.6 18 11.5 2.8 p .8 12 18.6 7 13.8 17 13.8 l 2.6 "
                    "4.5 21.4 19.5 21.4"},
    {Icon::OnShoulder, "o 11 11.4 2.9 b 6.8 15 15.2 22 3.2 l 4 4.6 5 14.6 5 o 19.6 5 2.4"},
    {Icon::InArms, "o 12 4.6 3 b 7.4 8.6 16.6 22 3.6 | l 4.2 4.4 14 14 14 o 19.6 13.6 2.5"},
    {Icon::Shrink,
     "o 7.4 13.4 2.5 b 4.4 16.6 10.4 22 2.4 l 2.8 17 3 17 20 l 2.8 12.8 16 17 20.4 21.2 16"},
    {Icon::Grow, "o 7.4 5.2 3.4 b 2.8 9.6 12 22 3.8 l 2.8 18 21 18 4 l 2.8 13.8 8 18 3.6 22.2 8"},
    {Icon::Clone, "o 15.6 6 3.5 b 10.4 10.6 21.4 20.4 4.4 | o 8.6 7.6 3.6 b 2.6 12.4 14.6 22 4.6"},
    {Icon::Pose,
     "o 12 4.6 2.9 l 2.8 4.4 4.6 8 10 16 10 19.6 4.6 b 9 8.8 15 16 2 = l 3 10.6 15 8 21.2"},
    {Icon::Camera,
     "b 1.8 6 22.2 20.4 3.8 p 1.2 7.6 7 9.4 3.2 14.6 3.2 16.4 7 - o 12 13 5.2 o 12 13 3.2 "
     "- o 18.8 9.4 1"},
    {Icon::Gas, "p 2 8 2.5 16 2.5 17 18.5 7 18.5 l 2.6 5.5 21.4 18.5 21.4 - l 1.5 10 6.4 14 6.4 "
                "- l 1.5 9.8 10.4 14.2 10.4 - l 1.5 9.6 14.4 14.4 14.4"},
    {Icon::Brake,
     "b 2.5 3.5 21.5 14 3.2 l 3.6 12 14 12 21 - l 1.5 7.4 6.6 7.4 11 - l 1.5 12 6.6 12 11 "
     "- l 1.5 16.6 6.6 16.6 11"},
    {Icon::View,
     "p 1.6 1.8 12 7 6.6 12 5 17 6.6 22.2 12 17 17.4 12 19 7 17.4 - o 12 12 4.8 o 12 12 2.7"},
    {Icon::Headlights, "o 13 12 9 - b -2 0 11 24 0 l 2.6 2.6 6.6 7.4 7.6 l 2.6 2.2 12 7.4 12 l 2.6 "
                       "2.6 17.4 7.4 16.4"},
    {Icon::Siren, "o 12 12.6 5.8 b 6.2 12 17.8 18 0 b 3.6 17 20.4 21.8 1.6 l 2.4 12 1.8 12 4 "
                  "= l 2.4 3.4 5 5 6.6 - a 1.5 12 12.6 3 180 265"},
    {Icon::Water, "o 12 14.8 7 p .8 12 1.6 18 11.4 6 11.4 - a 1.7 12 14.8 4 80 170"},
    {Icon::Ram, "*8 p 1 8.8 10.4 12 2.4 15.2 10.4 o 12 12 6 - o 12 12 2.6"},
    {Icon::Repair, "l 4.6 7 17 16 8 o 17.4 6.6 5 o 6.4 17.6 4 - l 3.6 18 6 23 1 - o 6.4 17.6 1.4"},
    {Icon::Steer, "a 3 12 12 8.8 0 360 o 12 12 3.4 = l 3 12 12 4 10.4 l 3 12 12 12 20"},
    {Icon::Hello, "b 1.8 3 22.2 17.4 5.5 p .8 5.5 14 12.5 15 6 22 - o 8.4 8 1.5 - o 15.6 8 1.5 "
                  "- a 1.9 12 9.6 3.9 20 160"},
    {Icon::Follow, "l 5.6 7 5.4 7.4 8.6 o 8 14.4 2.3 l 5.6 17 11 16.6 14.2 o 16 20 2.3"},
    {Icon::Gift,
     "b 2.2 7.8 21.8 12.4 1.4 b 4 11 20 22 2 - b 10.8 7 13.2 23 0 = a 2.2 8.8 5 2.6 30 360"},
    {Icon::Sorry, "o 12 13 9.4 - = a 1.9 8.2 13.4 2 200 340 - a 1.9 12 20 3 220 320 | o 19.6 6.6 3 "
                  "p .4 17 5.4 22.2 5.4 19.6 .8"},
    {Icon::Wait, "p 1 5 2.4 19 2.4 17.6 8 13.4 12 17.6 16 19 21.6 5 21.6 6.4 16 10.6 12 6.4 8 "
                 "- p .6 8.4 6 15.6 6 12 9.6 - p .6 12 15.6 15.4 19 8.6 19"},
    {Icon::HighFive,
     "= l 2.6 8.6 13 8 5.4 = l 2.6 5.4 13 4.4 7 = b 3 11 10.6 20 3 = l 2.4 10 15 11 11 "
     "- l 1 12 0 12 24 l 2 12 1.6 12 4.6"},
    {Icon::Card,
     "b 1.8 4 22.2 20 3.2 - o 8 9.4 2.4 - b 4.4 12.8 11.6 16.6 1.8 - l 1.7 14.8 8.8 18.8 8.8 "
     "- l 1.7 14.8 12 18.8 12 - l 1.7 14.8 15.2 17 15.2"},
    {Icon::Sparkle, "p .7 10 3 12.6 10.4 20 13 12.6 15.6 10 23 7.4 15.6 0.6 13 7.4 10.4 "
                    "p .5 18.6 1 20 4.6 23.4 6 20 7.4 18.6 11 17.2 7.4 13.8 6 17.2 4.6"},
    {Icon::Heart, "= o 7.2 8.4 5.2 p .5 3.1 11.6 12 7 20.9 11.6 12 21.2"},
    {Icon::Hug, "= o 7.4 5.4 3.3 b 2.4 9.6 21.6 22 5.4 - = o 9.9 14 2.2 - p .2 8 15.2 12 13.4 16 "
                "15.2 12 19.6"},
    {Icon::Bye,
     "b 7 11.6 17.4 21.6 4.6 l 2.9 8.6 14 7.6 7.4 l 2.9 11.2 13 11 4.6 l 2.9 14 13 14.6 5.2 "
     "l 2.8 16.2 14.6 18 8.8 l 3 9 18 4.2 14.4 a 1.7 12 12 10.4 195 225 a 1.7 12 12 10.4 315 345"},
    {Icon::HoldHands, "= o 5.4 5 2.8 = l 4.4 5.4 11 5.4 20 l 2.5 5.4 11.4 12 15.6 18.6 11.4"},
    {Icon::Clothes,
     "p 1.2 8 2.8 16 2.8 22.4 7.4 19.4 12.4 17.4 11.2 17.4 21.4 6.6 21.4 6.6 11.2 4.6 12.4 1.6 7.4 "
     "- o 12 2 3"},
    {Icon::Home, "p 1 12 1.8 22.6 11.8 1.4 11.8 b 4.8 10 19.2 21.6 1.8 - b 9.8 14 14.2 23 1"},
    {Icon::Pin, "o 12 9.4 7.4 p .8 5.6 13 18.4 13 12 22.6 - o 12 9.4 3"},
    {Icon::Switch,
     "o 12 9.2 2.7 b 7.8 12.8 16.2 17.4 2.3 a 2.3 12 12 9.6 195 320 a 2.3 12 12 9.6 15 140 "
     "p .4 16.6 7.6 22.2 7.6 21.4 2 p .4 7.4 16.4 1.8 16.4 2.6 22"},
    {Icon::Phone, "b 5.6 1.6 18.4 22.4 3.2 - b 7.8 4.8 16.2 16.8 .8 - o 12 19.6 1.2"},
    {Icon::Skip, "p 1.4 2.4 5 11.6 12 2.4 19 p 1.4 12 5 21.4 12 12 19"},
    {Icon::Weather,
     "o 15.6 8.4 4.4 l 2.2 15.6 .9 15.6 2 l 2.2 21 3.2 20.4 3.8 l 2.2 23.2 8.6 22.4 8.6 "
     "l 2.2 10 3.2 10.7 3.9 | o 7 16 4.6 o 12.8 13.8 5.4 o 17.6 16.8 3.8 b 5 16 18 20.6 2"},
    {Icon::Gear, "o 12 12 7.6 *8 p .9 9.8 6 10.6 1.8 13.4 1.8 14.2 6 - o 12 12 3.3"},
    {Icon::Car, "b 1.6 10 22.4 17.6 3 p 1.6 5 11.4 8 4.6 16 4.6 19.4 11.4 - p .6 8.2 9.8 9.4 6.8 "
                "11.2 6.8 11.2 9.8 "
                "- p .6 13 9.8 13 6.8 15 6.8 16.8 9.8 | o 7 17.6 2.9 o 17 17.6 2.9"},
    {Icon::Door,
     "b 2.6 2.2 13.6 21.8 2.2 - o 10.4 12 1.3 | l 3 11 12 21 12 l 3 17 7.8 21.2 12 17 16.2"},
    {Icon::Play, "p 2.2 6.8 3.4 20 12 6.8 20.6"},
    {Icon::Close, "l 3.8 5.6 5.6 18.4 18.4 l 3.8 18.4 5.6 5.6 18.4"},
    {Icon::Check, "l 4 4.2 12.8 9.6 18.2 19.8 6.6"},
    {Icon::Back, "l 4 15.4 4.6 8 12 15.4 19.4"},
    {Icon::Next, "l 4 8.6 4.6 16 12 8.6 19.4"},
    {Icon::Up, "l 4 4.6 15.4 12 8 19.4 15.4"},
    {Icon::Down, "l 4 4.6 8.6 12 16 19.4 8.6"},
    {Icon::Plus, "l 4 12 4.4 12 19.6 l 4 4.4 12 19.6 12"},
    {Icon::Minus, "l 4 4.4 12 19.6 12"},
    {Icon::Copy, "b 2.4 2 15.4 17 2.6 | b 8.4 7 21.6 22 2.6"},
    {Icon::Paste,
     "b 3.4 3.6 20.6 22 3 - b 6.4 7.6 17.6 19 .8 l 1.9 9 11.4 15 11.4 l 1.9 9 15.2 15 15.2 "
     "| b 8 1.6 16 6.4 1.8"},
    {Icon::Trash, "p 1.6 4.6 7.8 19.4 7.8 18 22 6 22 l 2.8 3.6 5 20.4 5 b 8.8 1.6 15.2 5 1.2 "
                  "- l 1.7 9.8 11.4 9.8 18 - l 1.7 14.2 11.4 14.2 18"},
    {Icon::Pencil,
     "l 6 10 14 18.2 5.8 p .6 7.9 11.9 12.1 16.1 2.4 21.6 - l 1.3 13.8 5.4 18.6 10.2"},
    {Icon::Lock,
     "b 3.8 10 20.2 22 3.2 a 2.8 12 9.4 4.6 180 360 l 2.8 7.4 9 7.4 12 l 2.8 16.6 9 16.6 12 "
     "- o 12 15 1.8 - l 1.8 12 15 12 18"},
    {Icon::Sound, "b 1.8 8 8 16 1.4 p 1.2 5 11 12.6 3.6 12.6 20.4 5 13 a 2.5 12 12 5.4 315 405 "
                  "a 2.5 12 12 9.8 315 405"},
    {Icon::Screen,
     "b 1.8 3 22.2 17.4 2.8 - b 4.4 5.6 19.6 14.8 .8 b 10 16 14 20 0 l 2.6 7.6 20.8 16.4 20.8"},
    {Icon::Gamepad,
     "b 3 6 21 16 5 o 5.6 16 3.8 o 18.4 16 3.8 - l 2 5.6 10.8 10.4 10.8 - l 2 8 8.4 8 13.2 "
     "- o 15 12.4 1.3 - o 18 9.6 1.3"},
    {Icon::People, "= o 5 8.4 2.6 = b .8 12 9 19 2.8 | o 12 6.2 3.6 b 6 11 18 21.6 4.6"},
    {Icon::Send, "p .9 1.8 11 22.2 2.2 15.6 21.8 10.4 15 - l 1.5 10.6 14.6 17.6 7"},
    {Icon::Hair, "o 12 11.2 9.4 b 2.6 11 21.4 21.6 3 - o 12 14 5.6 - b 8.6 14 15.4 23 2.4 "
                 "p .8 5.8 12.6 7 6.6 15 6.6 10.6 11"},
    {Icon::Face,
     "o 12 12 10.2 - l 2.6 8.4 8.6 8.4 10 - l 2.6 15.6 8.6 15.6 10 - a 2 12 12.4 4.8 20 160"},
    {Icon::Eye, "p 1.6 1.8 12.6 6.4 7.6 12 5.8 17.6 7.6 22.2 12.6 17 17.6 12 19 7 17.6 - o 12 12.4 "
                "4.9 o 12 12.4 3 "
                "- o 13.4 11 1.1 = l 2 5.2 6.4 3.6 4.4 l 2 12 4 12 2.4"},
    {Icon::Glasses,
     "= b .9 7.8 11 18.2 4.2 - = b 3.4 10.3 8.5 15.7 2.2 l 2.4 10 11 14 11 = l 2.4 2.4 10 4.2 5.6"},
    {Icon::Mask, "p 3 5.6 7.6 12 6 18.4 7.6 18.4 15 12 18.4 5.6 15 = a 1.9 4.4 11.4 3 60 300 "
                 "- l 1.5 8.8 10.6 15.2 10.6 - l 1.5 8.8 13.8 15.2 13.8"},
    {Icon::Ribbon, "= p 1.8 11 10.6 2 4.6 2 17.4 = p 1 11 12 6.4 21.6 11 20 12 16 | o 12 11 3"},
    {Icon::Palette,
     "o 12 12 10.2 - o 17.8 17.4 3.4 - o 7 12.6 1.8 - o 9.4 7.4 1.8 - o 15 7 1.8 - o 18.4 11 1.5"},
    {Icon::Yen, "o 12 12 10.2 - l 2.2 8.2 6.4 12 11.4 15.8 6.4 - l 2.2 12 11.4 12 18 - l 1.7 8.8 "
                "12.4 15.2 12.4 "
                "- l 1.7 8.8 15.2 15.2 15.2"},
    {Icon::Shield, "p 1.6 12 1.8 20.8 5 20.4 12.6 17.2 18.2 12 22.2 6.8 18.2 3.6 12.6 3.2 5 - l "
                   "2.6 8.4 11.6 11.2 14.4 15.8 9"},
    {Icon::Sun, "o 12 12 5.4 *8 l 2.6 12 2 12 3.4"},
    {Icon::Moon, "o 11.4 12.4 9.8 - o 15.6 9 8"},
    {Icon::Snow, "*6 l 2 12 12 12 2.4 *6 l 1.7 12 7 9 4.4 *6 l 1.7 12 7 15 4.4"},
    {Icon::Enemy,
     "o 12 12.6 9.4 = p .8 3 10 3.6 1.6 10 5.4 - = l 2.2 6.8 10 10 11.6 - = o 8.6 13 1.2 "
     "- a 2 12 19.4 3.4 210 330"},
    {Icon::Dizzy, "o 12 12 10.2 - = l 1.9 6.8 7.8 10 11 - = l 1.9 10 7.8 6.8 11 - o 12 16.4 2.2"},
    {Icon::Star,
     "p 2.6 12 3.6 14.6 9.2 20.6 9.9 16 14 17.4 20 12 16.9 6.6 20 8 14 3.4 9.9 9.4 9.2"},
    {Icon::Food, "p 7 12 5.8 18.2 16.6 5.8 16.6 - b 7.8 13 16.2 24 1 b 9.2 14.4 14.8 20.1 .6"},
    {Icon::Drink,
     "p 2 5 7.6 19 7.6 17.4 21.4 6.6 21.4 - b 2 10.4 22 12 0 l 2 12 6 13.6 2.6 17 2.6"},
    {Icon::Blossom,
     "*5 o 12 6.4 4.4 *5 p 1 9.4 10 12 4 14.6 10 - *5 p .2 11 1 12 3.8 13 1 - o 12 12 1.7 "
     "- *5 l .8 12 10 12 7.4"},
};

// One parsed shape with the words that stood before it. The numbers stay in the order of the text,
// so their meaning depends on kind: a disc and a box begin with coordinates, while a line, a
// polygon and an arc begin with their width or rounding.
struct Shape {
    // Has no value until Parse meets the shape's letter.
    char kind;
    // front opens a new layer with this shape; the shapes after it stay in that layer until the
    // next front.
    bool cut = false, mirrored = false, front = false;
    // Copies spread evenly over a full turn about (12, 12); 1 is the shape as written.
    int times = 1;
    std::vector<float> n;

    // The i-th pair of coordinates, counted from index first. Lines and polygons pass 1 to get
    // past their leading number.
    Vec2 Corner(size_t first, size_t i) const { return {n[first + 2 * i], n[first + 2 * i + 1]}; }
};

// Distance to a piece of line, not to the endless line through it.
float ToLine(Vec2 p, Vec2 a, Vec2 b) {
    const Vec2 ab = b - a, ap = p - a;
    // t is how far along the piece the nearest point lies. Clamping it makes the ends round once a
    // width is taken off: from (0, 0) to (10, 0), the point (13, 4) has t = 1.3, held to 1, and
    // the distance 5. The lower bound of the divisor lets a piece of no length count as a point.
    const float t = std::clamp(Dot(ap, ab) / std::max(Dot(ab, ab), 1e-6f), 0.0f, 1.0f);
    return Length(ap - ab * t);
}

float ToPolygon(Vec2 p, const Shape& s) {
    // The first number is the rounding, the rest are pairs.
    const size_t corners = (s.n.size() - 1) / 2;
    float distance = 1e9f;
    bool inside = false;
    // j is the corner before i and starts at the last one, so the polygon closes without repeating
    // its first corner.
    for (size_t i = 0, j = corners - 1; i < corners; j = i++) {
        const Vec2 a = s.Corner(1, i), b = s.Corner(1, j);
        distance = std::min(distance, ToLine(p, a, b));
        // Counts the edges that a ray to the right of p crosses; an odd count means inside,
        // whichever way round the corners run. In a square from (0, 0) to (4, 4), the point (1, 2)
        // crosses only the edge at x = 4, and the nearest edge is 1 away, so the result is -1. The
        // first test also rules out level edges, for which the division would be by zero.
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x)
            inside = !inside;
    }
    return inside ? -distance : distance;
}

float ToArc(Vec2 p, const Shape& s) {
    const float from = s.n[4], to = s.n[5], radius = s.n[3];
    const Vec2 q = p - Vec2{s.n[1], s.n[2]};
    // The angle past the arc's start, from 0 to 360. Adding three full turns keeps the number
    // positive, because fmod keeps the sign of what it divides. For an arc from 315 to 405, a
    // point straight to the right gives 765, so 45, which is within the sweep of 90. That is how
    // an arc may run on past 360.
    const float angle = std::fmod(std::atan2(q.y, q.x) * 180 / kPi - from + 1080, 360.0f);
    // Within the sweep, the nearest point of the arc lies on the same ray from the centre. An arc
    // from 0 to 360 always ends here and is a whole ring.
    if (angle <= to - from) return std::abs(Length(q) - radius);
    const auto end = [&](float a) {
        return Length(q - Vec2{std::cos(Rad(a)), std::sin(Rad(a))} * radius);
    };
    // Beyond the sweep the nearer end counts, which rounds the ends of the stroke.
    return std::min(end(from), end(to));
}

// Distance from the shape's edge, negative inside.
float Distance(Vec2 p, const Shape& s) {
    const std::vector<float>& n = s.n;
    switch (s.kind) {
    case 'o':
        return Length(p - Vec2{n[0], n[1]}) - n[2];
    case 'a':
        return ToArc(p, s) - n[0] / 2;
    case 'p':
        // The rounding is added around the corners given, so the polygon grows by half of it on
        // each side. A box, in contrast, keeps its size.
        return ToPolygon(p, s) - n[0] * 0.5f;
    case 'b': {
        // Measures from an inner box that is smaller by the rounding on each side, which is taken
        // off again at the end. For the box 3 4.5 21 17 4.6, the point (21, 10.75) gives x = 4.6
        // and y = -1.65, so 4.6 - 4.6 = 0: it is on the edge. The corner (21, 17) gives about 6.5
        // - 4.6 = 1.9 and lies outside. The min term counts only inside the inner box, where both
        // x and y are negative.
        const float x = std::abs(p.x - (n[0] + n[2]) / 2) - (n[2] - n[0]) / 2 + n[4];
        const float y = std::abs(p.y - (n[1] + n[3]) / 2) - (n[3] - n[1]) / 2 + n[4];
        return Length(Vec2{std::max(x, 0.0f), std::max(y, 0.0f)}) + std::min(std::max(x, y), 0.0f) -
               n[4];
    }
    // Any letter without a case of its own is drawn as a line.
    default:
        break;
    }
    float distance = 1e9f;
    // Each piece needs the four numbers up to index 2 * i + 4. A width and three points are 7
    // numbers: 4 and 6 are below 7, 8 is not, so there are two pieces.
    for (size_t i = 0; 2 * i + 4 < n.size(); ++i)
        distance = std::min(distance, ToLine(p, s.Corner(1, i), s.Corner(1, i + 1)));
    return distance - n[0] / 2;
}

float DistanceToAll(Vec2 p, const Shape& s) {
    float distance = 1e9f;
    for (int i = 0; i < s.times; ++i) {
        // Instead of the shape, the point is turned the other way, so Distance needs to know
        // nothing of copies. With four copies and i = 1, the point (22, 12) becomes (12, 2): what
        // is drawn at the top appears at the right as well.
        const float angle = 2 * kPi * float(i) / float(s.times);
        const Vec2 q = p - Vec2{12, 12};
        const Vec2 turned = {12 + q.x * std::cos(angle) + q.y * std::sin(angle),
                             12 - q.x * std::sin(angle) + q.y * std::cos(angle)};
        distance = std::min(distance, Distance(turned, s));
        // Mirrored about x = 12 after the turn, so each turned copy gets its own mirror image.
        if (s.mirrored) distance = std::min(distance, Distance({24 - turned.x, turned.y}, s));
    }
    return distance;
}

std::vector<Shape> Parse(const char* text) {
    std::vector<Shape> shapes;
    // Gathers the words that come before a shape. The letter moves it into the list and leaves a
    // fresh one, so the words hold for one shape only and several can be combined, such as a cut
    // that is also mirrored.
    Shape next;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        const char c = word[0];
        // Only a minus on its own cuts; "-2" falls through to the last branch as a number. Numbers
        // go to the shape added last, not to next.
        if (c == '|')
            next.front = true;
        else if (c == '=')
            next.mirrored = true;
        else if (c == '*')
            next.times = ReadNumber<int>(word.substr(1)).value();
        else if (c == '-' && word.size() == 1)
            next.cut = true;
        else if (std::isalpha(c))
            next.kind = c, shapes.push_back(std::exchange(next, {}));
        else
            shapes.back().n.push_back(ReadNumber<float>(word).value());
    }
    return shapes;
}

float DistanceToIcon(Vec2 p, const std::vector<Shape>& shapes) {
    constexpr float gap = 1.5f;
    // behind is the finished layers together, layer the current one with its cuts, and solid the
    // current one without them. 1e9 stands for nothing drawn yet.
    float behind = 1e9f, layer = 1e9f, solid = 1e9f;
    // Clears whatever is behind within the gap around the new layer, then adds the layer. If
    // behind is -3 and the point is 1 outside the front shape, gap - solid is 0.5, so the point is
    // empty; at 2 outside it is -0.5, and the shape behind shows again. Taking solid rather than
    // layer keeps what is behind from showing through holes in the front.
    const auto close = [&] { behind = std::min(std::max(behind, gap - solid), layer); };
    for (const Shape& s : shapes) {
        // The layer before must be closed first, because close reads layer and solid. On the very
        // first shape this does nothing, as all three are still far away.
        if (s.front) close(), layer = solid = 1e9f;
        const float distance = DistanceToAll(p, s);
        // A point 1 inside a cut has distance -1, so layer becomes at least 1 and the point is
        // outside. A later shape in the same layer can fill the hole again, which some drawings
        // use for details.
        layer = s.cut ? std::max(layer, -distance) : std::min(layer, distance);
        if (!s.cut) solid = std::min(solid, distance);
    }
    // No further shape closes the last layer, so it is done here.
    close();
    return behind;
}

} // namespace

std::string AsText(Icon icon) {
    const unsigned short c = Letter(icon);
    // The three-byte form of UTF-8: 4, 6 and 6 bits of the letter. 0xE123 becomes EE 84 A3. This
    // form is right for letters from 0x0800 upwards; lower ones would need fewer bytes.
    return {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 63)), char(0x80 | (c & 63))};
}

// Writes one byte of coverage per pixel, size of them in each of size rows, with rows pitch bytes
// apart. The caller's buffer must hold that much, and bytes between the rows are left alone.
void Draw(Icon icon, int size, unsigned char* pixels, int pitch) {
    const auto drawing = std::ranges::find(kDrawings, icon, &Drawing::icon);
    // An icon without a drawing leaves the pixels as they were, so the caller can't count on them
    // being cleared.
    if (drawing == std::end(kDrawings)) return;
    const std::vector<Shape> shapes = Parse(drawing->shapes);
    // Grid units per pixel: 0.5 at size 48. Points are multiplied by it to reach the grid, and
    // distances divided by it to get back to pixels.
    const float unit = 24 / float(size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // Measured at the pixel's middle, or the icon would sit half a pixel off.
            const Vec2 middle{float(x) + 0.5f, float(y) + 0.5f};
            // The edge is spread over one pixel: a middle right on it gives 0.5 and the byte 127,
            // half a pixel further in gives 255, and half a pixel out gives 0. Dividing by unit
            // keeps the edge equally sharp at every size.
            const float inside = 0.5f - DistanceToIcon(middle * unit, shapes) / unit;
            pixels[y * pitch + x] = uint8_t(std::clamp(inside, 0.0f, 1.0f) * 255);
        }
}

} // namespace ui

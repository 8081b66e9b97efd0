/*
 * Holds two tables of sounds written as text and makes no sound itself. The first names
 * instruments, whose recipes are played once for each note; the second holds finished sounds,
 * sorted into groups. The second leans on the first: a line such as "glock D .5 .15." names an
 * instrument, a key, the length of a bar and the notes, in the order in which Jingle takes them.
 * So a change to an instrument is also heard in the effects that name it, and a new name for it
 * has to be carried over to them.
 */
#include "art/sound/Recipes.h"

namespace sound {

// In the instruments for tunes the pitch is a multiple of the note's own, and Jingle multiplies
// both ends of a glide by it. Middle C is 261.6 Hz, so the cricket's 16.4 sounds at about 4291 Hz
// for a 1 in C and 4816 Hz in D. The drums, from kick to cymbal, have hertz instead, as songs play
// a Beat part with the factor 1: the kick falls from 140 to 46 Hz. As a tune on middle C it would
// begin above 36000 Hz, so the two sorts can't change places.
const std::vector<Instrument>& Instruments() {
    // In Jingle a layer without "for", like those of the flute, lasts as long as its note, and one
    // with it keeps its own time however short the note is. Times after "at" count from the start
    // of the note: the warbler's last layer begins at 1.2 and lasts .14, so one call takes 1.34
    // seconds and fits into its bars of 2.5. Copies slightly off pitch make a tone waver: in
    // strings, 1 and 1.004 on a note of 440 Hz are 440 and 441.76 Hz, which beat 1.76 times a
    // second.
    static const std::vector<Instrument> all{
        {"box", "sine 1 for 1.8 fall 5 + sine 3.01 for .7 fall 5 level .2 + "
                "sine 6.3 for .2 fall 4 level .12"},
        {"glock", "sine 1 for 1.3 fall 5 + sine 2.76 for .6 fall 5 level .3 + "
                  "sine 5.4 for .2 fall 4 level .12"},
        {"bell", "sine 1 for 3 fall 4 + sine 2 for 1.8 fall 4 level .4 + "
                 "sine 2.41 for 1.2 fall 4 level .2 + sine 4.1 for .6 fall 4 level .12"},
        {"vibes", "sine 1 for 2.2 fall 3 tremolo .3@5 + sine 4 for .4 fall 4 level .12"},
        {"marimba", "sine 1 for .7 fall 5 + sine 3.95 for .16 fall 4 level .25 + "
                    "sine 9 for .03 fall 2 level .06"},
        {"xylo", "sine 1 for .35 fall 5 + sine 3 for .15 fall 4 level .35 + "
                 "sine 6 for .05 fall 2 level .1"},
        {"epiano", "sine 1 for 2.4 fall 3 + sine 2 for 1.2 fall 3 level .25 + "
                   "sine 3 for .8 fall 4 level .12 + sine 7 for .25 fall 3 level .1"},
        {"piano", "saw 1 for 1.2 fall 4 low 4500>400 + triangle 1 for 1.2 fall 4 level .8"},
        {"guitar", "string 1 for 1.6 fall .5 low 6000"},
        {"uke", "string 1 for .7 fall 1 low 7000"},
        {"harp", "string 1 for 2.4 fall .5 low 5000 + sine 1 for 1.5 fall 4 level .3"},
        {"pizz", "string 1 for .35 fall 2 low 3500 + sine 1 for .2 fall 3 level .5"},
        {"flute", "sine 1 rise .05 vibrato .005@5 + sine 2 rise .05 level .3 vibrato .005@5 + "
                  "sine 3 rise .06 level .15 + noise rise .03 level .08 band 3500"},
        {"whistle", "sine 1 rise .03 vibrato .007@5.5 + sine 2 rise .03 level .1 + "
                    "noise rise .03 level .08 band 4000"},
        {"clarinet", "pulse 1 rise .03 low 2200 vibrato .003@5"},
        {"organ", "pulse 1 rise .012 low 1800 tremolo .15@6 + sine 2 rise .012 level .5 + "
                  "sine 4 rise .012 level .2"},
        {"strings", "saw 1 rise .18 low 2600 vibrato .003@5 + "
                    "saw 1.004 rise .18 level .5 low 2600 + saw .9965 rise .2 level .4 low 2600"},
        {"brass", "saw 1 rise .03 fall .3 low 3500>1300 + "
                  "saw 1.003 rise .04 fall .3 level .4 low 2500>1000"},
        {"lead", "pulse 1 rise .008 fall .2 low 3500 vibrato .005@5.5 + "
                 "saw 1.004 rise .01 level .4 low 3000"},
        {"theremin",
         "sine 1 rise .07 vibrato .015@6 + triangle 1 rise .07 level .3 vibrato .015@6"},
        {"bass", "triangle 1 rise .008 fall .6 + saw 1 rise .008 fall 1 level .3 low 900>300"},
        {"upright", "string 1 for .9 fall 1 low 1300 + sine 1 for .7 fall 2 level .6"},
        {"synthbass", "saw 1 rise .004 fall .7 low 1500>250 sharp 1.5 + "
                      "sine 1 rise .004 fall .5 level .6"},
        {"tuba", "saw 1 rise .03 fall .4 low 600>300 + sine 1 rise .03 fall .4 level .5"},
        {"kick", "sine 140>46 for .22 fall 1.5 + noise for .012 fall 1 level .3 low 2500"},
        {"snare", "noise for .16 fall 3 band 2000 + triangle 220>170 for .1 fall 2 level .5"},
        {"brush", "noise for .13 rise .012 fall 2.5 band 3200"},
        {"clap", "noise for .012 band 1400 + noise at .013 for .012 band 1400 + "
                 "noise at .026 for .13 fall 3 band 1400"},
        {"hat", "noise for .05 fall 3 high 8000"},
        {"openhat", "noise for .22 fall 2 high 7500"},
        {"shaker", "noise for .08 rise .025 fall 1 high 6000"},
        {"rim", "triangle 1700 for .03 fall 2 + noise for .02 fall 2 level .5 band 3000"},
        {"block", "sine 950 for .07 fall 3 + sine 1560 for .04 fall 3 level .4"},
        {"taiko", "sine 115>58 for .5 fall 2.5 + noise for .06 fall 2 level .5 low 700"},
        {"sleigh", "noise for .12 rise .004 fall 2 high 6500 + "
                   "sine 5200 for .12 fall 3 level .3 + sine 6800 for .1 fall 3 level .2"},
        {"cymbal", "noise for 1.3 fall 4 high 5000"},

        // Birds, insects and people far off play small tunes of their own.
        {"warbler", "sine 5.4 for .9 rise .35 level .6 + sine 7.5>9.2 at .95 for .1 rise .02 + "
                    "sine 10>6.4 at 1.07 for .12 rise .02 + sine 7.2>8.6 at 1.2 for .14 rise .02"},
        {"tit", "sine 13>12.4 for .11 rise .015 fall .5 level .5"},
        {"sparrow", "sine 11>15 for .05 rise .01 level .4 + sine 15>10.5 at .05 for .06 level .4"},
        {"trill", "sine 14>11 for 1.1 rise .15 level .35 vibrato .07@17 tremolo .8@17"},
        {"cricket", "sine 16.4 for .22 rise .03 level .5 tremolo 1@32"},
        {"bellcricket", "sine 14.6 for 1.7 rise .5 fall .5 level .5 tremolo .9@21"},
        {"chat1", "voice .5 say manoteno for 1.3 rise .1"},
        {"chat2", "voice .8 say taruwaka for 1.1 rise .1 mouth 1.1"},
        {"chat3", "voice 1.05 say yomohia for 1.2 rise .1 mouth 1.2"},
        {"chat4", "voice .6 say sonerumi for 1.4 rise .1"},
        {"chat5", "voice .95 say hanetoka for 1 rise .1 mouth 1.15"},
        {"laugh", "voice 1.15>1 say ha for .14 fall 1 mouth 1.15 level .6 + "
                  "voice 1.1>.95 say ha at .17 for .14 fall 1 mouth 1.15 level .6 + "
                  "voice 1>.85 say ha at .34 for .16 fall 1 mouth 1.15 level .6"},
    };
    // A local static is built at the first call, even if that comes while other statics are being
    // made, and by one thread while the others wait. Callers share this one list by reference. It
    // is const and never grows, so pointers to its entries stay good as long as the list lives.
    return all;
}

// Each group opens with one number that its sounds have in common, -22 for menus and -29 for
// weather, so moving a line to another group changes more than its place. After the names and the
// recipe come up to three numbers, told apart by position: the steps write 0, 0 only to reach the
// 4 behind them. Pieces of a long recipe are joined with nothing between them, so a piece that
// ends a layer needs its " + " with both blanks, and a comma between two pieces would make the
// second an item of its own.
const std::vector<Kind>& Kinds() {
    // Where a recipe with notes is followed by a number above 0, that is its bars times the length
    // of a bar: the piano has 8 of 1.2 for 9.6, the WeddingMarch 16 of 1.5 for 24, Birds 12 of 2.5
    // for 30. The number must follow when bars are added, and the parts of such a tune need
    // equally many bars. The steps in a bar may differ: the first bar of chat1 has 11 signs in 15
    // seconds, 1.36 for each, just enough for its 1.3 seconds of talk, while that of laugh has 7.
    static const std::vector<Kind> all{
        // Menus.
        {-22,
         {{"click|itemmodesem",
           "sine 1500>1000 for .04 fall 2 + noise for .01 fall 1 level .3 band 4000"},
          {"confirm|se_button_enter", "marimba F .24 51'"},
          {"refuse|buis|bus", "pulse 220 for .09 low 1500 + pulse 185 at .12 for .16 low 1500"},
          {"shutter|camerashutterm",
           "noise for .03 fall 1 band 3500 + noise at .09 for .05 fall 2 band 2200 + "
           "sine 900>500 at .09 for .02 level .3"},
          {"switch|FX76", "noise for .015 fall 1 band 1800 + sine 320>200 for .05 fall 2 + "
                          "noise at .05 for .02 fall 1 band 3200"},
          {"stoveOff|kati4", "noise for .012 fall 1 band 3000 + sine 700>400 for .03 fall 2 + "
                             "noise at .06 for .015 fall 1 band 2200"},
          {"callTaken|FX10", "marimba C .4 3.5.1'..."},
          {"callMissed|FX75", "sine 400 for .25 rise .01 + sine 400 at .5 for .25 rise .01"},
          {"saveMenu|Crystal Reward TickS", "glock D .4 351'3'5'...", 0, .2f}}},

        // Small tunes.
        {-20,
         {{"register|rejiopnm",
           "noise for .05 fall 2 band 2800 + noise at .08 for .04 fall 2 band 4500 + "
           "glock E .8 .1''------ + glock E .8 .5''------"},
          {"trophy|bukimiC", "brass C 1 5.551'--- + brass C 1 3.335--- + glock C 1 ....1'3'5'.", 0,
           .3f},
          {"reward|Special & Powerup (33)",
           "harp F .8 1351'3'5'1''3'' + brass F 1.8 ....1--- + brass F 1.8 ....3--- + "
           "brass F 1.8 ....5---",
           0, .3f},
          {"missionStart|heal (3)", "brass G .9 1.35.1'-- + brass G .9 1,.1,5,.1--", 0, .2f},
          {"missionFailed|heal (11)", "clarinet C 1.5 5-5b-4-3b--- + clarinet C 1.5 3-3b-2-1---", 0,
           .2f},
          {"heal|se_heal", "harp F .6 1351'3'5'.. + box F 1.2 ....1'...", 0, .3f},
          {"armour|se_shield2",
           "noise for .3 rise .05 fall 1 level .5 band 2500>7000 + glock D .5 .15."},
          {"itemGot|itemg_pop1", "sine 420>950 for .07 fall 1 + marimba A .3 .1'.."},
          {"brushGot|itemgd", "marimba C .3 1351'"},
          {"goldGot|itemgd2", "glock G .3 1'.3'5'"},
          {"magic|cast (2)", "noise for .35 rise .1 fall 1 band 800>5000 + glock D .4 .5'3'1''", 0,
           .2f},
          {"glow|Holy (2)",
           "voice 330 say a for 1.6 rise .4 fall 1 + "
           "voice 415 say a for 1.6 rise .4 fall 1 + "
           "voice 495 say a for 1.6 rise .4 fall 1",
           0, .5f},
          {"broomStart|Holy (5)",
           "noise for .9 rise .2 fall 1 level .7 band 500>4000 + "
           "harp D .5 1351'3'5'1''3''",
           0, .3f},
          {"chime|chime_longs", "bell C 3 1325,-|1231-|3125,-|5,231-", 0, .3f},
          {"piano|Piano_NekoFunjatta",
           "piano Gb 1.2 65..3-3-|65..3-3-|65..3-..|3-..4-4-|65..4-4-|"
           "65..4-4-|65..4-..|4-..3-3- + piano Gb 1.2 ..1,-1-1-|..1,-1-1-|..1,-1-6,,-|"
           "1-5,,-7,-7,-|..5,,-7,-7,-|..5,,-7,-7,-|..5,,-7,-6,,-|7,-1,-1-1-",
           9.6f},
          {"WeddingMarch",
           "organ F 1.5 5,---1--1|1------.|5,---2--7,|1------.|5,---1--4|4---3--2|"
           "1---7,--1|2------.|5,---1--1|1------.|5,---2--7,|1------.|"
           "5,---1--3|5---3--1|6,---2--3|1------. + "
           "organ F 1.5 3,-------|3,-------|7,,-------|3,-------|3,-------|6,,-------|"
           "3,-------|7,,-------|3,-------|3,-------|7,,-------|3,-------|"
           "3,-------|3,-------|6,,---7,,---|3,------- + "
           "organ F 1.5 1,-------|1,-------|5,,-------|1,-------|1,-------|4,,-------|"
           "1,-------|5,,-------|1,-------|1,-------|5,,-------|1,-------|"
           "1,-------|1,-------|4,,---5,,---|1,-------",
           24}}},

        // What people and things do.
        {-18,
         {{"splash|Splash", "noise for .5 rise .01 fall 2 low 6000>800 + "
                            "noise at .08 for .6 fall 2 level .6 band 900>2500 + "
                            "sine 300>900 at .15 for .08 level .2"},
          {"waterJet|Water (2)", "noise for 1 rise .08 fall 1 band 2200>3000 + "
                                 "noise for 1 rise .05 fall 1 level .5 low 900"},
          {"jetStop|fireboo1", "noise for .6 rise .01 fall 2 low 4000>500 + "
                               "sine 160>70 for .4 fall 1 level .25"},
          {"jetStart|fireburst1", "noise for .9 rise .06 fall 1.5 low 900>4500 + "
                                  "saw 80>160 for .8 fall 1 level .25 low 900"},
          {"fireStart|fireboo2",
           "noise for 1 rise .12 fall 1.5 low 300>1800 + crackle 90 for 1 band 2500"},
          {"appear|debuff (5)",
           "saw 320>90 for .7 fall 1 low 2200>300 vibrato .05@9 + "
           "noise for .5 fall 2 level .4 band 900>300",
           0, .3f},
          {"horn|car_horn1",
           "pulse 330>360 for .13 rise .01 low 2200 + pulse 415>450 for .13 rise .01 low 2200 + "
           "pulse 440>370 at .19 for .26 rise .01 fall .6 low 2200 tremolo .5@28 + "
           "pulse 554>466 at .19 for .26 rise .01 fall .6 low 2200 tremolo .5@28"},
          {"toyShot|Sound_Res/Laser_short_V1_6_S", "pulse 2400>250 for .2 fall 1 low 6000"},
          {"toyHit|Sound_Res/quick transitionsPoka",
           "sine 700>420 for .07 fall 1 + triangle 1300>900 for .04 fall 1 level .4"},
          {"DoorOpen", "noise for .02 fall 1 band 2600 + sine 240>180 for .05 fall 2 + "
                       "saw 90>130 at .1 for .3 rise .1 fall 1 level .3 band 1300"},
          {"DoorClose", "sine 200>90 for .14 fall 2 + noise for .1 fall 2 level .8 band 700 + "
                        "noise at .07 for .02 fall 1 level .5 band 2800"},
          {"SlideOpen", "noise for .45 rise .08 fall 1 band 700>1200 tremolo .7@24 + "
                        "sine 260>170 at .4 for .07 fall 2 level .7"},
          {"SlideClose", "noise for .4 rise .08 band 1200>700 tremolo .7@24 + "
                         "sine 240>130 at .38 for .1 fall 2 level .7 + "
                         "noise at .38 for .05 fall 2 level .7 band 1300"},
          {"AutoDoor", "noise for .8 rise .2 fall 1 level .6 band 1500 + "
                       "triangle 180>260 for .8 rise .15 fall 1 level .3"},
          {"ShopBell",
           "sine 2093 for .9 fall 4 + sine 2105 for .8 fall 4 level .6 + "
           "sine 5640 for .35 fall 4 level .3 + sine 8900 for .15 fall 4 level .15 + "
           "noise for .01 level .4 high 5000 + sine 2093 at .16 for .8 fall 4 level .7 + "
           "sine 5640 at .16 for .3 fall 4 level .2 + sine 2093 at .37 for .6 fall 4 level .4",
           0, .2f},
          {"ElevatorBeep", "sine 1175 for .7 fall 3 + sine 2350 for .4 fall 3 level .2", 0, .2f},
          {"RaceCount", "sine 660 for .25 rise .005 fall .5 + "
                        "pulse 660 for .25 fall 1 level .2 low 2000"},
          {"Swing", "noise for .22 rise .09 fall 1 band 500>2200"},
          {"Reload", "noise for .03 fall 1 band 2200 + noise at .12 for .05 fall 2 band 3500 + "
                     "sine 500>300 at .12 for .05 fall 2 level .5"},
          {"DryFire", "noise for .02 fall 1 band 4000 + sine 1100>700 for .02 fall 1 level .4"},
          {"Arrow", "string 110 for .3 fall 2 low 1500 + "
                    "noise at .02 for .25 rise .02 fall 2 level .5 band 3000>1500"},
          {"BulletHit", "noise for .05 fall 3 band 3000 + sine 1800>900 for .09 fall 2 level .4"},
          {"Squirt", "noise for .16 rise .01 fall 1 band 3800>1600 + "
                     "sine 900>1500 for .07 fall 2 level .3"},
          {"Plunge", "noise for .45 rise .03 fall 2 low 2500>300 + "
                     "sine 220>520 at .1 for .09 level .5 + sine 300>700 at .24 for .07 level .35"},
          {"Drip", "sine 700>1700 for .05 fall 2 + noise for .04 fall 2 level .5 band 3000"},
          {"Thump", "sine 150>48 for .18 fall 2 + noise for .12 fall 2 level .6 low 900>300"},
          {"StrawHit", "noise for .1 fall 2 band 1500>700 + sine 170>90 for .09 fall 2"},
          {"BambooHit", "sine 620>540 for .09 fall 3 + sine 1330 for .05 fall 3 level .5 + "
                        "noise for .03 fall 2 band 2400"},
          {"Tin", "sine 1150 for .14 fall 3 + sine 2730 for .1 fall 3 level .6 + "
                  "sine 4100 for .05 fall 3 level .3 + noise for .02 fall 1 band 3500"},
          {"GearShift", "noise for .03 fall 1 band 1500 + sine 280>160 for .08 fall 2"},
          {"FireworkUp", "sine 500>1900 for 1.1 rise .1 fall .5 level .4 vibrato .03@9 + "
                         "noise for 1.1 rise .1 fall 1 level .3 band 1500>4000"},
          {"ChapelBell",
           "sine 220 for 5 fall 3 level .6 + sine 441 for 3.6 fall 4 + "
           "sine 443 for 3.2 fall 4 level .5 + sine 524 for 2.6 fall 4 level .6 + "
           "sine 660 for 1.8 fall 4 level .35 + sine 882 for 1.5 fall 4 level .6 + "
           "sine 1320 for .8 fall 4 level .3 + sine 1795 for .5 fall 4 level .25 + "
           "sine 2640 for .25 fall 4 level .15 + noise for .02 fall 1 level .5 band 2400",
           0, .4f}}},

        // Blows, and cries a little louder than talk.
        {-14.5f,
         {{"hit|hit1", "sine 250>80 for .26 fall 1.2 + noise for .2 fall 1.5 band 1100 + "
                       "noise for .02 fall 1 level .4 high 3000"},
          {"HurtBoy1", "voice 290>210 say ha for .34 fall 1 mouth 1.1"},
          {"HurtBoy2", "voice 270>230 say u for .28 fall 1 mouth 1.1"},
          {"HurtGirl1", "voice 420>330 say kia for .34 fall 1 mouth 1.2"},
          {"HurtGirl2", "voice 380>320 say u for .28 fall 1 mouth 1.2"},
          {"HurtMan1", "voice 190>130 say ho for .34 fall 1"},
          {"HurtMan2", "voice 170>140 say u for .34 fall 1"},
          {"HurtWoman1", "voice 350>260 say ha for .34 fall 1 mouth 1.15"},
          {"HurtWoman2", "voice 310>260 say u for .28 fall 1 mouth 1.15"},
          {"HurtChild1", "voice 480>380 say ha for .34 fall 1 mouth 1.3"},
          {"HurtChild2", "voice 440>370 say u for .28 fall 1 mouth 1.3"},
          {"DownBoy", "voice 280>150 say auu for .8 fall 1 mouth 1.1"},
          {"DownGirl", "voice 400>230 say auu for .8 fall 1 mouth 1.2"},
          {"DownMan", "voice 180>90 say ouu for .9 fall 1"},
          {"DownWoman", "voice 330>190 say auu for .8 fall 1 mouth 1.15"},
          {"DownChild", "voice 450>280 say auu for .7 fall 1 mouth 1.3"}}},

        // Steps: the heel, then the sole.
        {-22,
         {{"StepHard",
           "noise for .025 fall 2 band 2100 + sine 290>170 for .04 fall 2 level .4 + "
           "noise at .045 for .04 fall 2 level .4 band 3300",
           0, 0, 4},
          {"StepSoft",
           "noise for .07 rise .012 fall 2 band 1500 + "
           "noise at .05 for .1 rise .02 fall 2 level .7 band 3000 + "
           "sine 130>80 for .05 fall 1 level .4",
           0, 0, 4},
          {"StepWater",
           "noise for .3 rise .04 fall 2 band 1500>700 + "
           "sine 420>900 at .08 for .06 level .15 + sine 600>1300 at .16 for .04 level .1",
           0, 0, 4},
          {"StepWood",
           "sine 250>150 for .06 fall 2 + noise for .02 fall 1 level .5 band 1200 + "
           "sine 380>300 at .05 for .04 fall 2 level .4 + "
           "noise at .05 for .015 fall 1 level .3 band 2400",
           0, 0, 4}}},

        // Loud things.
        {-16,
         {{"bang|paan", "noise for .3 fall 4 low 7000>600 + sine 260>60 for .15 fall 2", 0, .4f},
          {"houseBreak|HouseBreak", "noise for .6 fall 3 band 900>400 + "
                                    "crackle 200 for 1.2 fall 2 level 3 band 1500 + "
                                    "sine 130>60 for .4 fall 2 level .4"},
          {"fireBlast|FireBlast01S",
           "noise for 1.2 rise .03 fall 1.5 low 5000>700 + "
           "sine 110>60 for .8 fall 1 level .3 + crackle 80 for 1 fall 1 band 2500"},
          {"Pistol", "noise for .18 fall 4 low 8000>700 + sine 320>70 for .1 fall 2", 0, .15f},
          {"AssaultRifle", "noise for .14 fall 3 low 6000>500 + sine 240>60 for .1 fall 2", 0, .1f},
          {"SniperRifle", "noise for .4 fall 5 low 9000>400 + sine 280>50 for .2 fall 2", 0, .4f},
          {"Shotgun", "noise for .35 fall 4 low 6000>400 + sine 240>70 for .2 fall 2 level .6", 0,
           .2f},
          {"RocketLauncher", "noise for .9 rise .02 fall 2 low 1500>6000 + "
                             "sine 220>80 for .3 fall 2 level .4"},
          {"BeamLauncher", "saw 1600>180 for .5 fall 1 low 5000>900 vibrato .05@30 + "
                           "sine 90 for .5 fall 1"},
          {"Explosion",
           "noise for 1.4 fall 4 low 5000>250 + sine 140>45 for .6 fall 2 level .35 + "
           "crackle 90 at .1 for 1.2 fall 2 level 1.5 low 2500",
           0, .3f},
          {"FireworkBurst",
           "sine 220>80 for .3 fall 3 level .4 + noise for .3 fall 4 low 4000>500 + "
           "crackle 400 at .25 for 1.3 rise .2 fall 1.5 level .8 high 3500",
           0, .4f},
          {"Crash", "noise for .5 fall 4 low 6000>600 + "
                    "crackle 250 at .05 for .7 fall 2 level 1.5 band 3200 + "
                    "sine 200>80 for .2 fall 2 level .5 + triangle 740 for .25 fall 4 level .3"}}},

        // Engines and sirens.
        {-20,
         {{"CarEngine",
           "saw 48 band 420 sharp 1.5 tremolo .3@24 + saw 96 level .6 band 950 sharp 1.5 + "
           "pulse 24 level .2 band 260 + noise level .5 band 1500 tremolo .7@48",
           1},
          {"BikeIdle",
           "saw 32 band 700 tremolo .5@16 + saw 64 level .4 band 420 + "
           "noise level .4 band 900 tremolo .8@32",
           1},
          {"BikeLow",
           "saw 64 band 900 tremolo .3@32 + saw 128 level .3 low 900 + "
           "noise level .3 band 1200 tremolo .7@64",
           1},
          {"BikeHigh",
           "saw 128 band 1300 tremolo .2@64 + saw 256 level .3 low 1500 + "
           "noise level .2 band 1800 tremolo .5@128",
           1},
          {"BikeBoost", "noise band 900 + noise level .5 high 4000 + saw 110 level .4 low 900",
           1.5f},
          {"SegwayHum",
           "sine 220 level .6 + triangle 440 level .2 tremolo .3@8 + sine 880 level .08 + "
           "noise level .06 band 1800",
           1},
          {"SaucerHum",
           "triangle 240 vibrato .12@1 tremolo .4@6 + sine 480 level .5 vibrato .12@1 + "
           "sine 960 level .15 vibrato .2@2",
           2},
          {"Skid",
           "noise band 1500 sharp 6 + saw 830 level .3 band 1700 vibrato .04@7 + "
           "noise level .3 low 900",
           1.5f},
          {"RoadHard", "noise low 500 + noise level .2 band 1500", 1.5f},
          {"RoadSoft", "noise low 900 + crackle 300 level .8 band 2400", 1.5f},
          {"SirenPolice",
           "triangle 640 vibrato .32@.25 + pulse 640 level .3 low 1800 vibrato .32@.25", 4},
          {"SirenAmbulance", "triangle 960 for .65 rise .01 + triangle 770 at .65 for .65 rise .01",
           1.3f},
          {"SirenFire", "pulse 520 low 1400 vibrato .35@.25 + glock A 4 1.1.1.1.", 4}}},

        // Weather: under all voices.
        {-29,
         {{"Rain",
           "noise level .4 band 5000 + crackle 500 level 1.2 band 3000 + "
           "noise level .2 low 500",
           3},
          {"RainHard", "noise band 3500 + noise level .7 low 900 + crackle 1500 band 2500", 3},
          {"Wind",
           "noise band 500 sharp 2 tremolo .7@.25 + "
           "noise level .6 band 900 sharp 3 tremolo .8@.5",
           4}}},

        // Places. Each bar of birds and crickets is a call, or a pause of theirs.
        {-18,
         {{"Waves", "noise low 900 tremolo .9@.125 + noise level .4 band 3000 tremolo .95@.25", 8},
          {"Fire", "noise low 500 tremolo .4@3 + crackle 60 level 1.5 band 1800", 3},
          {"Crowd",
           "noise level .15 band 700 + "
           "chat1 C 15 1.143..5711|...37...542|37.333.4323 + "
           "chat2 C 15 .136364..26|631.522163.|.32.7..2.32 + "
           "chat3 C 15 147..4.2122|52154.2422.|2132.31.1.6 + "
           "chat4 C 15 ...1726646.|.4.3..53.2.|4..1237.225 + "
           "chat5 C 15 5.5155.21.1|3.52.2..15.|46.2..1.764 + "
           "laugh C 15 ....3..|.......|..5.... + laugh C 15 .......|..1....|......6",
           45},
          {"Birds",
           "warbler C 2.5 1|.|.|3|.|.|.|1|.|.|2|. + "
           "tit C 2.5 .|3.1.3.1.|.|.|4.2.4.2.4.2.|.|.|.|3.1.3.1.3.1.|.|.|. + "
           "sparrow C 2.5 .|.|..1..3.....1|.|.|.1.4......2..3|....1|.|.|..3...1.2|.|...4..2.1 + "
           "trill C 2.5 .|.|.|.|.|...1|.|.|.|.|..3|.",
           30},
          {"Cicadas",
           "noise band 5200 sharp 8 tremolo .8@24 + "
           "noise level .6 band 4300 sharp 8 tremolo .8@18.5",
           2},
          {"Crickets",
           "cricket C 2 1.1.1...|..1.1...|1.1.1.1.|...|.1.1.1..|1... + "
           "cricket D 2 ...|1.1.....|.....1.1|..1.1...|...|.1.1.1.. + "
           "bellcricket C 2 .|1|.|.|1|.",
           12},
          {"Coaster", "noise low 700 tremolo .6@9 + noise level .4 band 1800 tremolo .9@18", 2}}},

        // Animals, and a shriek.
        {-18,
         {{"cat|nekonyaakawaii",
           "voice 600>470 say niaau for .7 rise .04 fall .5 mouth 1.5 vibrato .02@6"},
          {"dog|DogBarking", "voice 360>190 say wau for .17 rise .01 fall 1 + "
                             "voice 370>200 say wau at .36 for .18 rise .01 fall 1 + "
                             "noise for .1 fall 2 level .15 band 900"},
          {"pig|Pig", "voice 190>140 say ou for .22 rise .02 fall 1 mouth .9 tremolo .8@33 + "
                      "voice 210>150 say ou at .3 for .25 rise .02 fall 1 mouth .9 tremolo .8@33"},
          {"cow|CowMoo", "voice 150>185 say mmou for .9 rise .15 mouth .7 + "
                         "voice 185>130 say uo at .85 for .7 rise .05 fall 1 mouth .7"},
          {"chicken|Chicken", "voice 520>640 say ko for .12 fall 1 mouth 1.6 + "
                              "voice 520>640 say ko at .2 for .12 fall 1 mouth 1.6 + "
                              "voice 560>820 say kee at .42 for .35 fall 1 mouth 1.6"},
          {"lamb|SheepBaby",
           "voice 470>420 say meee for .8 rise .03 fall .5 mouth 1.35 tremolo .7@9 vibrato .02@9"},
          {"Horse",
           "voice 1050>420 say iiee for 1.3 rise .05 fall 1 vibrato .09@11 tremolo .5@11 + "
           "noise for .8 rise .1 fall 2 level .1 band 1800"},
          {"shriek|hito_ge_himei01_Short_m",
           "voice 640>900 say kia for .25 rise .02 mouth 1.2 + "
           "voice 900>700 say aaa at .22 for .7 rise .03 fall 1 mouth 1.2 vibrato .02@7"}}},
    };
    // Some first strings hold two names with a | between them, like "click|itemmodesem", others
    // just one, like "DoorOpen". Names can begin alike, as "heal", "heal (3)" and "heal (11)" do,
    // so only a whole name tells the sounds apart. The same | parts the bars inside a recipe,
    // where it has nothing to do with names.
    return all;
}

} // namespace sound

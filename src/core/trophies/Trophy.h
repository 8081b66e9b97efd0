// Something to achieve. Saves keep the numbers, so new ones go to the end.
#pragma once

struct Trophy {
    // clang-format off
    enum class ID {
        None, Jugyou_Kateika_Ankou, Jugyou_Kokugo, Jugyou_PC, Jugyou_Taiiku_Marathon,
        Jugyou_Taiiku_Ballet, Jugyou_Taiiku_Swim, Event_Ga, Event_Gaikotu, Event_Yakuza,
        Yuenchi_CoffeeCup, Yuenchi_FreeFall, Yuenchi_Kanransya, Yuenchi_JetCoaster,
        Yuenchi_SwanBoat, Yuenchi_Teddy, Sushiya_Eat, Car230kmh, SitMySeat, Event_Ankou,
        CarSchoolRoof, ObakeMokuba, ObakeKanoke, ObakeKagami, ObakeIsu, Event_UFO, Event_Zou,
        Jugyou_Eigo, LikeMinus500, LikeMinus100, LikePlus100, LikePlus200, LikePlus300, LikePlus400,
        LikePlus500, Event_LostPerson, Kill_100over, Event_Momogumi, LikeMinus1000,
        Event_TeddyShowClear, Event_PartyPeople, Event_Wedding1, Suiro, JetAoiRun, FindZeruvDuru,
        ScrubCollect, SuiroGaikotu, AliceSmall, AliceLarge, KickBox, OnigokoLV1, OnigokoLV2,
        OnigokoLV3, OnigokoLV4, OnigokoLV5, GoutouLV1, GoutouLV2, GoutouLV3, GoutouLV4, GoutouLV5,
        BlackSheckerLV1, BlackSheckerLV2, BlackSheckerLV3, BlackSheckerLV4, BlackSheckerLV5,
        JiraiJokyo, KyudoMato, UFOmissionStage1, UFOmissionStage2, UFOmissionStage3,
        UFOmissionStage4, UFOmissionStage5, UFOmissionStage6, UFOmissionStage7, UFOmissionStage8,
        UFOmissionStage9, UFOmissionStage10, UFOmissionStage11, UFOmissionStage12,
        UFOmissionStage13, UFOmissionStage14, UFOmissionStage15, UFOmissionStage16,
        UFOmissionStage17, UFOmissionStage18, UFOmissionStage19, UFOmissionStage20, MomogumiInside
    };
    // clang-format on

    ID tID = ID::None;
    bool Clear = false;
    bool Skip = false; // no list shows it
};

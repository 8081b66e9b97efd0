// What the player has chosen for the whole game. Whoever obeys a setting reads it when it matters.
#pragma once

#include <string>

struct Settings {
    enum class HowMany { Max, Many, Normal, Few, VeryLittle };
    enum class ResolutionQualityType { Low, Middle, High, Vhigh };
    static constexpr int kSlots = 3;

    int Slot = 0;            // of the save that is being played
    bool HasStarted = false; // a game before

    // The picture.
    ResolutionQualityType mResolutionQuality = ResolutionQualityType::High;
    ResolutionQualityType BestQuality = ResolutionQualityType::Vhigh; // that the screen can show
    bool FullScreen = false;
    float DisplayDistance = 140; // metres
    bool Fps30limit = true;
    bool FPS_Visible = false;
    bool Shadow = true;
    int ShadowAngle = 0; // ninths of a turn that the sun is moved aside
    bool CharaOutline = false;
    bool RoomLight = true;
    bool MidnightFog = true;
    bool Trees = true;
    bool HairPhysics = true;
    bool TextureHalf = false;
    bool MemorySave = false;
    // What the player had chosen before it was on.
    HowMany StudentsBefore = HowMany::Max;
    bool TextureHalfBefore = false;

    // The wind.
    int windPower = 2;     // 0 to 6
    int windRotation = 75; // degrees; it blows along the z axis turned so far

    // Controls and camera.
    bool Touch_LookJoyStickON = false; // else fingers look around by dragging
    static constexpr float kCameraSpeedX = 0.14f, kCameraSpeedY = 0.1f;
    float CameraSpeedX = kCameraSpeedX, CameraSpeedY = kCameraSpeedY;
    bool SmoothCamera = false;
    float SmoothCameraMove = 0.07f;
    float SmoothCameraTurn() const { return SmoothCameraMove - 0.02f; }
    bool LookAtNearCharacter = false;
    bool WalkMode = false; // a stick at its end still walks

    // What is on the screen.
    bool SmallAttackButton = false, HideAttackButton = false;
    bool HelpButton = true, CameraButton = true, RadarButton = true, MissionButton = true,
         SaveButton = true;
    bool UITransparent = false;
    bool HideUIFlag = false; // for clean pictures
    bool EventNotice = true;
    bool LifeBar = true; // in speech bubbles
    int ChatSize = 20;

    // People.
    HowMany NumberOfStudents = HowMany::Max;
    bool ChangeCharaAION = true; // whom the player leaves goes on by itself
    bool SkipAI = true;          // who is not seen thinks less
    bool FriendlyFire = true;    // the player can hurt the town's people
    bool FunnyMode = false;      // weapons are toys
    bool Violence = true;        // hits flash
    bool WeaponColorChange = true;
    bool CarInsult = true;
    bool ZZZVisible = false;
    bool Blush = true;
    bool ChatGreeting = true;
    bool LipSync = true; // mouths move with speech
    bool ParticleChara = true;
    bool BestFriendFollowMe = true;
    float FollowDistance = 1.5f, FollowSpeed = 0.5f;
    bool ActionHoldHandsEnd = true;
    std::string CharaEditChatStr; // what those whom the studio poses say
    float ContactDistance = 0;    // metres more between who clap hands or hug

    // Who is in town, and which of its vehicles.
    bool BoysON = true, GirlsON = true, TeachersON = true, ClerksON = true, PoliceON = true,
         PasserbyON = true, CarON = true;
    bool EnemyOFF = false;
    bool LoadCar_CompactMyCar = true, LoadCar_SportsMyCar = true, LoadCar_SUVMyCar = true,
         LoadCar_SedanSchool = true, LoadCar_SedanHimawari = true, LoadCar_Kyukyusya = true,
         LoadCar_Syoubousya = true, LoadCar_SedanPatrol = true, LoadCar_CompactPatrol = true,
         LoadCar_KeitoraPatrol = true, LoadCar_MinivanPatrol = true, LoadCar_BikeEV = true,
         LoadCar_BikePolice = true, LoadCar_PatoCar = true;

    std::string ReportHost; // takes problem reports; empty: nobody does

    bool operator==(const Settings&) const = default;
};

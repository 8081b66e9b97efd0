// Makes the effects that everybody asks for, by kind.
#pragma once

#include "core/Manager.h"
#include "world/effects/EffectPool.h"

class CharacterStatus;
class ParticleSystem;

class ParticleManager : public ManagerOf<ParticleManager> {
public:
    enum class Ptype {
        Heart,
        Anger,
        Fun,
        ArrowUp,
        ArrowDown,
        FaceSmile,
        FaceAngry,
        ZZZ,
        Fire,
        Blush,
        Yuge,
        Charm,
        AttackSpark,
        Sphere1,
        SparkSmoke1,
        Decal,
        Dust,
        Smoke,
        ShadowFace,
        Sweat,
        SphereRe1,
        SphereRe2,
        SphereRe3,
        DecalSyuriken,
        Explosive,
        CarSmoke,
        Tears,
        YugeFuro,
        Tongue,
        Shower
    };

    // Templates. Others copy the marks and the explosion for themselves.
    Ref<Object> Heart, Anger, Fun, ArrowUp, ArrowDown, MarkFaceSmile, MarkFaceAngry, ZZZ;
    Ref<Object> Fire, Yuge, YugeFuro, CarSmoke, EffectCharm, ExplosiveShare;
    Ref<Object> AttackSpark, AttackSparkStar, SparkSmoke1, Decal, DecalSyuriken, Dust, Smoke;
    Ref<Object> SphereEffect, SphereEffectReverse, SphereEffectReverseShort;

    // There is one of each, which is moved to where it is needed.
    Ref<Object> Shower;
    Ref<ParticleSystem> WaterSplashShare;

    int Max = 10, MaxSparkSmoke1 = 20, MaxDecal = 5, MaxDust = 5, MaxSmoke = 5;
    EffectPool Pool_ZZZ, Pool_Fun, Pool_AttackSpark1, Pool_AttackSparkStar, Pool_SparkSmoke1,
        Pool_Decal, Pool_DecalSyuriken, Pool_Dust, Pool_Smoke;

    // What a hit leaves. It flies along the rotation's z axis.
    void MakeParticle(Vec3 Pos, Quat qua, Ptype type);
    // Answers fire, smoke and steam, and spheres.
    Object* MakeParticle(Object& chara, Ptype type, bool RemoverFlag, bool AutoResize);

    void Created() override;

private:
    Object* MakeOnCharacter(CharacterStatus& who, Ptype type, bool RemoverFlag);
    Object* MakeOnThing(Object& thing, Ptype type, bool RemoverFlag, bool AutoResize);
    void PutSleepMark(Object& on, bool RemoverFlag);
    void StartCharm(Object& on);
};

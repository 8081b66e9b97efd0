// Makes the effects that everybody asks for, by kind.
#pragma once

#include "core/Manager.h"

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

    Ref<ParticleSystem> WaterSplashShare;

    void MakeParticle(Vec3 /*Pos*/, Quat /*qua*/, Ptype /*type*/) {}
    Object* MakeParticle(Object& /*chara*/, Ptype /*type*/, bool /*RemoverFlag*/,
                         bool /*AutoResize*/) {
        return nullptr;
    }
};

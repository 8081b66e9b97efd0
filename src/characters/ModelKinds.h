// What kind of body somebody has, mostly by the name of its object. One may be of several kinds.
#pragma once

class Object;

bool isBoy(const Object& obj);
bool isGirl(const Object& obj);
bool isChild(const Object& obj);
bool LooksLikeChild(const Object& obj); // also who has a child's shape for a while
bool isTeddy(const Object& obj);
bool isKitten(const Object& obj);
bool isCatButler(const Object& obj);
bool IsOfficer(const Object& obj);
bool IsGrownUp(const Object& obj); // a person of eighteen or more
bool KeepDistance(const Object& one,
                  const Object& other); // a grown-up and a pupil or child: they clap hands and wave
bool AreOfAge(const Object& one,
              const Object& other); // both small, pupils or grown up, or an animal

// 1: an adult's. Children's heads are larger than the rest of them.
float BodySizeOf(const Object& obj);
float HeadSizeOf(Object& obj);

// By the names of its bones.
bool isFaceModel(const Object& obj);
bool isRigBModel(const Object& obj);

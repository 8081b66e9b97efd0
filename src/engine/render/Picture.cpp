#include "engine/render/Picture.h"

struct Picture::Parts {};
Picture::Picture(const Options&) { throw NoPicture("pictures are on their way"); }
Picture::~Picture() = default;
void Picture::Draw(Game&) {}
void Picture::Resize(int, int) {}
void Picture::SetQuality(const PictureQuality&) {}
void Picture::SavePng(const std::filesystem::path&) {}

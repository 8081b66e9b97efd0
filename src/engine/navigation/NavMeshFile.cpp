// A navigation mesh as a file: a mark, a sum over all that follows, and the tiles.
#include "engine/Checksum.h"
#include "engine/Log.h"
#include "engine/navigation/NavMesh.h"

#include <cstring>
#include <fstream>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>
#include <unistd.h>

namespace {

constexpr uint64_t kMark =
    0x32'68'73'65'6d'76'616eull; // to be raised when tiles are built otherwise

template <class T> void Write(std::string& out, const T& value) {
    out.append(reinterpret_cast<const char*>(&value), sizeof value);
}

template <class T> bool Read(std::string_view& in, T& value) {
    if (in.size() < sizeof value) return false;
    std::memcpy(&value, in.data(), sizeof value);
    in.remove_prefix(sizeof value);
    return true;
}

struct TileHead {
    int32_t x, z;
    uint64_t key, size;
};

// What programs have left that were killed while writing: it would fill the disk.
void RemovePieces(const std::filesystem::path& file) {
    std::error_code fault;
    const std::string start = file.filename().string() + ".";
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), fault)) {
        const std::string name = entry.path().filename().string();
        if (name.starts_with(start) &&
            !std::filesystem::exists("/proc/" + name.substr(start.size())))
            std::filesystem::remove(entry, fault);
    }
}

} // namespace

void NavMesh::Load(const std::filesystem::path& file) {
    if (!std::filesystem::is_regular_file(file)) return;
    std::ifstream stream(file, std::ios::binary);
    if (!stream) return;
    const std::string bytes{std::istreambuf_iterator<char>(stream), {}};
    std::string_view rest = bytes;
    uint64_t mark = 0, sum = 0;
    if (!Read(rest, mark) || mark != kMark || !Read(rest, sum) || sum != ChecksumOf(rest)) {
        LogWarning(file.string() + " is damaged or of another version: the navigation mesh is "
                                   "built anew.");
        return;
    }
    for (TileHead head; Read(rest, head) && head.size <= rest.size(); rest.remove_prefix(head.size))
        Set({head.x, head.z}, {head.key, {rest.begin(), rest.begin() + ptrdiff_t(head.size)}});
}

void NavMesh::Save(const std::filesystem::path& file) const {
    std::string bytes;
    for (const auto& [place, tile] : tiles_) {
        Write(bytes, TileHead{place.first, place.second, tile.key, tile.data.size()});
        bytes.append(tile.data.begin(), tile.data.end());
    }
    // Under a name of our own first: a file is whole or not there, even with two games running.
    std::filesystem::path fresh = file;
    fresh += "." + std::to_string(getpid());
    std::error_code fault;
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), fault);
    RemovePieces(file);
    std::ofstream stream(fresh, std::ios::binary);
    std::string head;
    Write(head, kMark);
    Write(head, ChecksumOf(bytes));
    stream << head << bytes;
    stream.close();
    if (stream) std::filesystem::rename(fresh, file, fault);
    if (stream && !fault) return;
    std::filesystem::remove(fresh, fault);
    LogWarning("The navigation mesh cannot be saved as " + file.string() + ".");
}

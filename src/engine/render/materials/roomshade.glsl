// Filament's shade under edges and in corners has a grain that repeats every nine pixels. Its own
// filter mixes only what is equally far, which leaves teeth on walls that lead away from the camera.
// Here nine neighbours on the same plane are mixed.
float roomShade = 1.0;

void findRoomShade() {
    vec2 size = vec2(textureSize(light_ssao, 0));
    if (size.x <= 1.0) return;               // the picture is without
    const float thin = 0.06;                 // metres
    vec2 at = uvToRenderTargetUV(getNormalizedViewportCoord().xy);
    float far = -mulMat4x4Float3(getViewFromWorldMatrix(), getWorldPosition()).z;
    vec2 slope = vec2(dFdx(far) / dFdx(at.x), dFdy(far) / dFdy(at.y));
    vec2 middle = (floor(at * size) + 0.5) / size; // it has half as many pixels each way
    float sum = 0.0, weight = 0.0;
    for (int i = -4; i <= 4; ++i) {
        vec2 beside = middle + vec2(float(i), float((i + 6) % 3 - 1)) / size; // over three rows
        vec3 there = textureLod(light_ssao, beside, 0.0).rgb;
        float depth = dot(there.gb, vec2(256.0, 1.0) / 257.0) * frameUniforms.cameraFar;
        float off = (depth - far - dot(slope, beside - at)) / thin, alike = max(1.0 - off * off, 1e-4);
        sum += there.r * alike;
        weight += alike;
    }
    roomShade = sum / weight;
}
// So Filament takes it for its own.
#define aoSamplingQualityAndEdgeDistance cameraFar
#define textureGather(map, at, channel) vec4(roomShade)

// Filament's shade under edges and in corners has a grain that repeats every nine pixels. Its own
// filter mixes only what is equally far, which leaves teeth on walls that lead away from the camera.
// Here nine neighbours on the same plane are mixed.
float roomShade = 1.0;

void findRoomShade() {
    int width = textureSize(light_ssao, 0).x;
    if (width <= 1) return;                  // the picture is without
    const float thin = 0.06;                 // metres
    vec2 at = uvToRenderTargetUV(getNormalizedViewportCoord().xy);
    float far = -mulMat4x4Float3(getViewFromWorldMatrix(), getWorldPosition()).z;
    float right = 1.0 / float(width), slope = dFdx(far) / dFdx(at.x) * right;
    float sum = 0.0, weight = 0.0;
    for (int i = -4; i <= 4; ++i) {
        vec3 there = textureLod(light_ssao, at + vec2(float(i) * right, 0.0), 0.0).rgb;
        float depth = dot(there.gb, vec2(256.0, 1.0) / 257.0) * frameUniforms.cameraFar;
        float off = (depth - far - slope * float(i)) / thin, alike = max(1.0 - off * off, 1e-4);
        sum += there.r * alike;
        weight += alike;
    }
    roomShade = sum / weight;
}
// So Filament takes it for its own.
#define aoSamplingQualityAndEdgeDistance cameraFar
#define textureGather(map, at, channel) vec4(roomShade)

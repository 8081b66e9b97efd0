// What the world's surfaces and the sky share.

float speckle(vec2 p) {                      // soft noise, 0..1; it repeats after 256
    vec2 i = floor(p), f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    vec4 corners = mod(vec4(i, i + 1.0), 256.0);
    vec4 h = fract(sin(corners.xzxz * 12.9898 + corners.yyww * 78.233) * 43758.5453);
    return mix(mix(h.x, h.y, f.x), mix(h.z, h.w, f.x), f.y);
}

// Banks of fog between the eye and a point, to be laid over it. Their x is how thick they are a
// metre, their y how far they have drifted.
vec4 banksBefore(vec3 towards, float far, vec2 banks) {
    if (banks.x <= 0.0) return vec4(0.0);
    vec3 eye = getWorldCameraPosition() + getWorldOffset();
    float depth = 0.0, from = 1.5;
    for (int i = 0; i < 4; ++i) {
        float to = min(far, from * 2.4);
        vec3 at = eye + towards * 0.5 * (from + to);
        vec2 p = at.xz * 0.125 + vec2(banks.y * 0.125, at.y * 0.45);
        depth += smoothstep(0.4, 0.8, 0.7 * speckle(p) + 0.3 * speckle(p * 3.0)) * max(to - from, 0.0);
        from *= 2.4;
    }
    float hidden = 1.0 - exp2(-depth * banks.x);
    return vec4(frameUniforms.fogColor * 1.35, 1.0) * hidden;
}

using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The one shader for everything that light falls on (physically based), and the numbers it takes for each object and each material.
/// </summary>
static class SurfaceShader
{
    /// <summary>An object's place, as the columns of its matrix, and what is special about the object.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct Place
    {
        public Vector4 X,
            Y,
            Z;
        public Vector4 NormalX,
            NormalY,
            NormalZ;

        /// <summary>Linear colour laid over the surface, by w.</summary>
        public Vector4 Tint;

        /// <summary>Whether shadows fall on it; whether it reflects; −1 for a mirrored object.</summary>
        public Vector4 Rules;

        public const int Vectors = 8;
    }

    [StructLayout(LayoutKind.Sequential)]
    public struct Finish
    {
        /// <summary>w: opacity.</summary>
        public Vector4 Colour;
        public Vector4 PicturePlace;
        public Vector4 SurfacePlace;
        public Vector4 GlossPlace;

        /// <summary>Roughness, metal, reflection, strength of the relief.</summary>
        public Vector4 Numbers;

        /// <summary>w: the opacity below which a cutout is open.</summary>
        public Vector4 Glow;

        /// <summary>
        /// Smoothing; 1 for gloss instead of roughness; 1 when gloss has a place of its own; 1 for unlit, 2 for surroundings of its own.
        /// </summary>
        public Vector4 More;
        public Vector4 GlowPlace;
        public Vector4 OpennessPlace;

        /// <summary>
        /// x: how strongly the picture of openness (the material's ambient occlusion) counts; y and z: the mean of the surface's finish,
        /// for moving pictures.
        /// </summary>
        public Vector4 Openness;

        public const int Vectors = 10;
    }

    public static readonly string[] Pictures =
    [
        "picture",
        "surface",
        "gloss",
        "shadow",
        "volumeColour",
        "volumeWay",
        "room",
        "mirror",
        "glowing",
        "openness",
    ];

    public const string Vertex =
        FrameData.Glsl
        + """
            layout(location = 0) in vec3 position;
            layout(location = 1) in vec4 normal;
            layout(location = 2) in vec4 tangent;
            layout(location = 3) in vec2 uv;
            layout(location = 4) in vec4 colour;
            uniform vec4 place[8];
            out vec3 at;
            out vec3 up;
            out vec4 along;
            out vec2 spot;
            out vec4 shade;

            void main()
            {
                vec4 p = vec4(position, 1.0);
                at = vec3(dot(place[0], p), dot(place[1], p), dot(place[2], p));
                up = vec3(dot(place[3].xyz, normal.xyz), dot(place[4].xyz, normal.xyz), dot(place[5].xyz, normal.xyz));
                along = vec4(dot(place[0].xyz, tangent.xyz), dot(place[1].xyz, tangent.xyz), dot(place[2].xyz, tangent.xyz), tangent.w * place[7].z);
                spot = uv;
                shade = colour;
                gl_Position = toClip * vec4(at, 1.0);
                gl_ClipDistance[0] = dot(cut, vec4(at, 1.0));
            }
            """;

    /// <summary>For the openings of a room: the world behind them, wherever the camera stands.</summary>
    public const string Outlook =
        FrameData.Glsl
        + PictureShaders.Outside
        + """
            in vec3 at;
            out vec4 result;
            // What shines mirrors the day as bright as it is, so that gloss shows on white, too.
            void main() { result = vec4(outside(normalize(at - eye.xyz)) * (fill.w > 0.0 ? 2.1 : 14.0), 0.0); }
            """;

    public const string Fragment =
        FrameData.Glsl
        + PictureStore.Glsl
        + PictureShaders.LightFor
        + """
            in vec3 at;
            in vec3 up;
            in vec4 along;
            in vec2 spot;
            in vec4 shade;
            uniform vec4 place[8];
            uniform vec4 look[10];
            uniform sampler2D picture;
            uniform sampler2D surface;
            uniform sampler2D gloss;
            uniform sampler2DShadow shadow;
            uniform sampler3D volumeColour;
            uniform sampler3D volumeWay;
            uniform samplerCube room;
            uniform sampler2D mirror;
            uniform sampler2D glowing;
            uniform sampler2D openness;
            out vec4 result;

            vec2 placed(vec4 where) { vec2 p = spot * where.xy + where.zw; return vec2(p.x, -p.y); }

            // Pseudo-random, but even among neighbours: noise that the eye and later smoothing take for a smooth tone. Jimenez' interleaved
            // gradient noise, 2014.
            float noise() { return fract(52.9829189 * fract(dot(gl_FragCoord.xy + pixel.z * 5.588238, vec2(0.06711056, 0.00583715)))); }

            float sunReaches(vec3 normal, float facing)
            {
                // Starting off the surface by as much as the soft edge reaches down its slope keeps it from shading itself.
                vec3 start = at + normal * (sunWay.w * 0.5 + (volumeSize.w + sunWay.w) * sqrt(1.0 - facing * facing));
                vec3 p = (toShadow * vec4(start, 1.0)).xyz;
                if (any(greaterThan(abs(p - 0.5), vec3(0.5)))) return 1.0;
                #ifdef MOVING
                return texture(shadow, p);
                #endif
                // Somewhere on a square that stands on its corner: as good as a circle, and faster.
                vec2 shift = abs(fract(noise() + vec2(0.0, 0.25)) * 4.0 - 2.0) - 1.0;
                return texture(shadow, p + vec3(shift * sunLight.w * 1.2, 0.0));
            }

            // Geomerics' reconstruction of diffuse light from spherical harmonics of the first order.
            vec3 lightAround(vec3 normal)
            {
                vec3 p = (at + normal * volumeCorner.w - volumeCorner.xyz) * volumeSize.xyz;
                vec4 known = texture(volumeColour, p);
                vec3 light = known.rgb / known.a;
                vec3 way = texture(volumeWay, p).xyz / known.a;
                // From even light, where the normal hardly matters, to light from one side, which leaves the other dark.
                float sided = min(length(way), 0.95);
                float toward = 0.5 + 0.5 * dot(way, normal) / (sided + 1e-4);
                float even = (1.0 - sided) / (1.0 + sided);
                float power = 1.0 + 2.0 * sided;
                #ifdef MOVING
                // As good as the power below, and faster.
                float raised = toward * ((1.0 - 2.0 * sided) * (1.0 - sided) + toward * sided * (4.0 * (1.0 - sided) + toward * (2.0 * sided - 1.0)));
                #else
                float raised = pow(max(toward, 1e-4), power);
                #endif
                return light * (even + (1.0 - even) * (power + 1.0) * raised);
            }

            // The part of the light that a rough surface throws towards the eye as a highlight: GGX, with visibility and Fresnel as in
            // "Optimizing PBR for Mobile", 2015.
            float highlight(vec3 normal, vec3 toEye, vec3 toLight, float rough)
            {
                vec3 middle = normalize(toEye + toLight);
                float a = rough * rough;
                float a2 = max(a * a, 0.0004);
                float nh = max(dot(normal, middle), 0.0);
                float lh = max(dot(toLight, middle), 0.1);
                float d = nh * nh * (a2 - 1.0) + 1.0;
                return a2 / (4.0 * d * d * lh * lh * (rough + 0.5));
            }

            vec3 reflected(vec3 way, float rough, float metal)
            {
                // Bent so that the surroundings stand where the walls are, not infinitely far away: Lagarde's parallax correction, 2012.
                vec3 far = (mix(roomMin.xyz, roomMax.xyz, step(0.0, way)) - at) / (way + vec3(equal(way, vec3(0.0))) * 1e-5);
                vec3 hit = at + way * max(min(min(far.x, far.y), far.z), 0.0) - roomEye.xyz;
                // Only on metal can one see that there is a blend of two blurred versions and not the nearer one.
                // As wide as the cone that such a surface mirrors: gloss is sharp, brushed metal has no shapes left.
                // Surroundings of its own are a panorama.
                float blurs = look[6].w > 1.5 ? 8.0 : roomEye.w;
                float blur = clamp(blurs + 0.3 + 2.0 * log2(rough), 0.0, blurs - 1.0);
                return textureLod(room, mix(hit, way, max(roomMin.w, step(1.5, look[6].w))), metal > 0.1 ? blur : floor(blur + 0.5)).rgb;
            }

            void main()
            {
                // A little sharper than usual: pictures are laid over each other, or smoothed at the edges.
                #ifdef MOVING
                const float sharper = 0.0;
                #else
                const float sharper = -0.5;
                #endif
                vec4 colour = amounts(texture(picture, placed(look[1]), sharper)) * look[0];
                #ifdef DETAILED
                colour *= vec4(shade.rgb * shade.rgb, shade.a);
                #endif
                #ifdef CUTOUT
                if (colour.a < look[5].w) discard;
                #endif
                colour.rgb = mix(colour.rgb, place[6].rgb, place[6].w);
                #ifdef UNLIT
                #ifdef SEETHROUGH
                result = vec4(lightFor(colour.rgb) * colour.a, colour.a);
                #else
                result = vec4(lightFor(colour.rgb), 0.0);
                #endif
                return;
                #endif

                #ifdef MOVING
                // Relief and fine differences in gloss are lost on the way to the window's size.
                vec2 finish = look[9].yz;
                #else
                vec4 relief = texture(surface, placed(look[2]), -0.5);
                vec2 finish = relief.zw;
                #endif
                #if defined(DETAILED) && !defined(MOVING)
                if (look[6].z > 0.5) finish = texture(gloss, placed(look[3])).zw;
                #endif
                float rough = look[6].y > 0.5 ? 1.0 - (1.0 - look[4].x) * finish.x : look[4].x * finish.x;
                rough = clamp(1.0 - (1.0 - rough) * look[6].x, 0.04, 1.0);
                // While the surroundings are pictured there is nothing yet to mirror: a mirror would be a black hole in them.
                float metal = fill.w > 0.0 ? look[4].y * finish.y : 0.0;

                vec3 flatUp = normalize(up);
                vec3 toEye = eye.w > 0.5 ? -view.xyz : normalize(eye.xyz - at);
                #if defined(MOVING) && !defined(RELIEF)
                vec3 normal = flatUp;
                #else
                #ifdef MOVING
                vec2 relief = texture(surface, placed(look[2])).xy;
                #endif
                vec2 tilt = (relief.xy - 0.50196) * (2.0 * look[4].w);
                vec3 side = normalize(along.xyz);
                vec3 normal = normalize(flatUp + side * tilt.x + cross(flatUp, side) * (along.w * tilt.y));
                #endif

                vec3 around = lightAround(normal);
                float nv = max(dot(normal, toEye), 0.001);
                // A little light from the eye models shapes that the even light of a room would leave flat.
                around *= (0.86 + 0.22 * nv) * fill.rgb;
                vec3 glow = look[5].rgb;
                #ifdef DETAILED
                glow *= amounts(texture(glowing, placed(look[7]))).rgb;
                around *= 1.0 - look[9].x * (1.0 - texture(openness, placed(look[8])).r);
                #endif
                vec3 direct = vec3(0.0);
                vec3 shine = vec3(0.0);
                vec3 base = mix(vec3(0.04), colour.rgb, metal);
                #ifndef SHADED
                float facing = dot(normal, sunWay.xyz);
                float lit = 0.0;
                if (facing > 0.0 && dot(flatUp, sunWay.xyz) > 0.0) lit = place[7].x > 0.5 ? sunReaches(flatUp, dot(flatUp, sunWay.xyz)) : 1.0;
                direct = sunLight.rgb * (max(facing, 0.0) * lit);
                if (lit > 0.0) shine = sunLight.rgb * min(lit * facing * highlight(normal, toEye, sunWay.xyz, rough), 8.0);
                #endif

                #ifdef LAMPS
                int lamps = int(view.w);
                for (int i = 0; i < lamps; i++)
                {
                    // A range of 0 stands for light from far away, without a place.
                    bool far = lampPlaces[i].w == 0.0;
                    vec3 way = far ? -lampWays[i].xyz : lampPlaces[i].xyz - at;
                    float distance2 = dot(way, way);
                    way *= inversesqrt(distance2);
                    float near = max(1.0 - distance2 / (lampPlaces[i].w * lampPlaces[i].w + 1e-6), 0.0);
                    float cone = smoothstep(lampWays[i].w, mix(lampWays[i].w, 1.0, 0.3), -dot(way, lampWays[i].xyz));
                    float falls = max(dot(normal, way), 0.0) * (far ? 1.0 : near * near * cone * 25.0 / (distance2 + 2.0));
                    direct += lampLights[i].rgb * falls;
                    if (falls > 0.0) shine += lampLights[i].rgb * min(falls * highlight(normal, toEye, way, rough), 4.0);
                }
                #endif

                vec3 back = reflect(-toEye, normal);
                #ifdef MATT
                vec3 mirrored = roomMean.rgb * (place[7].y * look[4].z * fill.w);
                #else
                // The lamps of a studio would lie as a haze over matt colours.
                float clear = max(metal, 1.0 - roomMin.w * clamp(rough * 5.0 - 1.25, 0.0, 1.0));
                vec3 mirrored = reflected(back, rough, metal) * (place[7].y * look[4].z * fill.w * clear);
                // In brushed metal they would run together to one white surface. What is taken from them leaves their colour.
                float most = max(mirrored.r, max(mirrored.g, mirrored.b));
                float over = max(most - 1.0, 0.0);
                mirrored *= 1.0 - (over - over / (1.0 + over * (1.5 * roomMin.w * metal))) / max(most, 1.0);
                #endif
                #ifdef MIRROR
                mirrored = textureLod(mirror, gl_FragCoord.xy * pixel.xy * pixel.w, 0.0).rgb;
                #endif
                // How much of the surroundings a surface returns, by roughness and angle: Karis' approximation of the environment BRDF,
                // 2014.
                vec4 r = rough * vec4(-1.0, -0.0275, -0.572, 0.022) + vec4(1.0, 0.0425, 1.04, -0.04);
                float a = min(r.x * r.x, exp2(-9.28 * nv)) * r.x + r.y;
                vec2 returned = vec2(-1.04, 1.04) * a + r.zw;
                // What rough metal throws back and forth between its own ridges comes out in the end: Turquin's multiple scattering, 2019.
                vec3 kept = 1.0 + base * (1.0 / (returned.x + returned.y) - 1.0);
                vec3 glossy = mirrored * (base * returned.x + returned.y) * kept + shine * base;

                vec3 own = colour.rgb * (1.0 - metal);
                vec3 soft = own * around;
                vec3 total = soft + own * direct + glossy + glow;
                #ifdef SEETHROUGH
                // What shines does so however clear the glass is.
                result = vec4((soft + own * direct) * colour.a + glossy + glow, min(1.0, colour.a + returned.y * place[7].y));
                #else
                // The rest of the pipeline may darken corners, but only the light that comes from all around.
                float share = dot(soft + glossy * 0.5, vec3(1.0)) / (dot(total, vec3(1.0)) + 1e-4);
                result = vec4(total, clamp(share, 0.0, 1.0));
                #endif
            }
            """;
}

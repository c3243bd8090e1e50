namespace Engine;

/// <summary>
/// The shaders that work on whole pictures (post-processing): dark corners, glow, tones, edges, and the way to the screen. In the usual
/// words: ambient occlusion, bloom, tone mapping, antialiasing and dithering.
/// </summary>
static class PictureShaders
{
    public const string Vertex = """
        out vec2 spot;
        void main()
        {
            vec2 p = vec2(gl_VertexID & 2, (gl_VertexID << 1) & 2);
            spot = p;
            gl_Position = vec4(p * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    /// <summary>The way back through the tones of the finished picture: what is unlit is shown as it is.</summary>
    public const string LightFor = """
        vec3 lightFor(vec3 shown)
        {
            const float knee = 0.65;
            vec3 y = min(max(shown - knee, 0.0) / (1.0 - knee), 0.999);
            vec3 h = 8.0 * (1.0 - y);
            return min(shown, knee) + (1.0 - knee) * (sqrt(h * h + 16.0 * y) - h);
        }

        """;

    /// <summary>Finds out how far away the surface is that a pixel shows.</summary>
    const string Depth = """
        uniform sampler2D depth;
        uniform vec4 lens;
        uniform float parallel;
        float away(float stored)
        {
            float seen = stored * 2.0 - 1.0;
            return parallel > 0.5 ? (seen - lens.w) / lens.z : lens.w / (seen - lens.z);
        }

        """;

    /// <summary>What one sees of the world from inside a room: sky above blurred trees.</summary>
    public const string Outside = """
        // Hoskins' hash without sine.
        float random(vec2 p)
        {
            vec3 q = fract(p.xyx * 0.1031);
            q += dot(q, q.yzx + 33.33);
            return fract((q.x + q.y) * q.z);
        }

        float cloud(vec2 p)
        {
            vec2 i = floor(p), f = fract(p);
            f = f * f * f * (f * (f * 6.0 - 15.0) + 10.0);
            return mix(mix(random(i), random(i + vec2(1, 0)), f.x), mix(random(i + vec2(0, 1)), random(i + vec2(1, 1)), f.x), f.y);
        }

        vec3 outside(vec3 way)
        {
            vec2 round = vec2(atan(way.x, way.z) * 3.8197186, way.y * 4.0);
            float crowns = cloud(round * 0.9) * 0.7 + cloud(round * 2.3 + 7.0) * 0.3;
            // Wherever a window looks, trees rise over its sill.
            float tree = smoothstep(-0.08, 0.08, crowns * 0.55 - 0.03 - way.y);
            float leaves = cloud(round * 2.6 + 3.0) * 0.65 + cloud(round * 5.7) * 0.35;
            vec3 green = mix(vec3(0.20, 0.25, 0.13), vec3(0.52, 0.56, 0.36), smoothstep(0.25, 0.75, leaves));
            // Beside the sunlit trees a pale blue, which does not burn out.
            vec3 sky = mix(vec3(0.41, 0.46, 0.50), vec3(0.27, 0.39, 0.53), clamp(way.y / 0.6, 0.0, 1.0));
            return mix(sky, green, tree);
        }

        """;

    /// <summary>What lies behind everything: a soft blend, a photo, or sky above blurred trees.</summary>
    public const string Background =
        FrameData.Glsl
        + PictureStore.Glsl
        + LightFor
        + Outside
        + """
            in vec2 spot;
            uniform vec4 above;
            uniform vec4 below;
            uniform int kind;
            uniform vec4 photo;
            uniform sampler2D picture;
            uniform vec3 right;
            uniform vec3 top;
            uniform vec3 ahead;
            out vec4 result;

            void main()
            {
                result = vec4(mix(below.rgb, above.rgb, spot.y), 0.0);
                if (kind == 1) result.rgb = lightFor(amounts(texture(picture, vec2(0.5, 0.5) + (spot - 0.5) * vec2(photo.x, -photo.y))).rgb);
                if (kind == 2)
                {
                    vec2 p = spot * 2.0 - 1.0;
                    vec3 way = normalize(ahead + right * p.x + top * p.y);
                    result.rgb = outside(way) * above.w;
                }
            }
            """;

    /// <summary>
    /// Finds out how much of the light from all around reaches each point: along one line through it, how far the horizon rises on either
    /// side. The line turns from pixel to pixel and from picture to picture. This is GTAO, of Jimenez and others: "Practical Realtime
    /// Strategies for Accurate Indirect Occlusion", 2016.
    /// </summary>
    public const string Corners =
        Depth
        + """
            in vec2 spot;
            uniform vec2 part;
            uniform vec2 pixel;
            uniform float turn;
            out vec2 result;

            // Depth is known for the middles of pixels. Taken for a place between them, a slanted surface would seem to shade itself.
            vec2 middleAt(vec2 p)
            {
                vec2 pixels = vec2(textureSize(depth, 0)) * part;
                return (floor(p * pixels + 0.01) + 0.5) / pixels;
            }

            vec3 pointAt(vec2 p)
            {
                p = middleAt(p);
                float z = away(textureLod(depth, p * part, 0.0).r);
                return vec3((p * 2.0 - 1.0) * lens.xy * (parallel > 0.5 ? 1.0 : z), z);
            }

            #ifdef PHOTO
            uniform sampler2D light;
            // What a photo shows has darkened its own corners already.
            bool isPhoto(vec2 p) { return textureLod(light, middleAt(p) * part, 0.0).a > 1.5; }
            #endif

            float storedAt(vec2 p) { return textureLod(depth, middleAt(p) * part, 0.0).r; }

            // Depths lie on a line as long as the surface goes on. The side on which they do tells how it slopes, also close to an edge.
            vec3 slope(vec2 own, vec3 here, vec2 way)
            {
                float at = storedAt(own);
                float before = abs(2.0 * storedAt(own - way) - storedAt(own - 2.0 * way) - at);
                float after = abs(2.0 * storedAt(own + way) - storedAt(own + 2.0 * way) - at);
                return before < after ? here - pointAt(own - way) : pointAt(own + way) - here;
            }

            void main()
            {
                // Each picture looks from another of the four pixels that share this place; any two in a row from both columns and both
                // rows.
                vec2 own = spot + (vec2(mod(turn, 2.0), mod(floor(turn * 0.5 + 0.5), 2.0)) - 0.5) / (vec2(textureSize(depth, 0)) * part);
                vec3 here = pointAt(own);
                if (here.z > 400.0) { result = vec2(1.0, here.z); return; }
                vec3 x = slope(own, here, vec2(pixel.x, 0.0));
                vec3 y = slope(own, here, vec2(0.0, pixel.y));
                vec3 up = normalize(cross(y, x));

                #ifdef PHOTO
                bool onPhoto = isPhoto(own);
                #endif
                #ifdef QUICK
                const int steps = 3;
                #else
                const int steps = 6;
                #endif
                const float reach = 2.6, quarter = 1.5707963;
                // Any four by four neighbours, which are smoothed together, look along sixteen different lines.
                ivec2 cell = ivec2(gl_FragCoord.xy);
                float which = float(((cell.x + cell.y & 3) << 2) + (cell.x & 3)) / 16.0;
                float shift = fract(float(cell.y - cell.x & 3) / 4.0 + turn * 0.618034);
                vec2 size = vec2(reach) / (lens.xy * 2.0 * (parallel > 0.5 ? 1.0 : here.z));
                size *= min(1.0, 0.35 / max(size.x, size.y));
                // Each picture turns all lines, so that along an edge no pattern of them is left when pictures are laid over each other.
                float angle = fract(which + turn * 0.7548777) * 2.0 * quarter;
                vec3 line = vec3(cos(angle), sin(angle), 0.0);

                // All angles are counted from the way to the eye, in the plane that it spans with the line.
                vec3 toEye = parallel > 0.5 ? vec3(0.0, 0.0, -1.0) : -normalize(here);
                vec3 along = line - toEye * dot(line, toEye);
                vec3 axis = normalize(cross(along, toEye));
                vec3 upright = up - axis * dot(up, axis);
                float share = length(upright) + 1e-5;
                float cosine = clamp(dot(upright, toEye) / share, 0.0, 1.0);
                float tilt = sign(dot(along, upright)) * acos(cosine);
                float open = 0.0;
                for (float side = -1.0; side < 2.0; side += 2.0)
                {
                    float flatly = cos(tilt + side * quarter), horizon = flatly;
                    for (int i = 0; i < steps; i++)
                    {
                        float far = (float(i) + shift) / float(steps);
                        vec2 there = own + side * line.xy * size * (far * far + 0.012);
                        #ifdef PHOTO
                        if (onPhoto && isPhoto(there)) continue;
                        #endif
                        vec3 way = pointAt(there) - here;
                        float distance2 = dot(way, way);
                        // Nobody knows how thick things are. What stands far in front of a surface, like a lamp before a wall, leaves it
                        // most of its light.
                        float ahead = 1.5 * way.z;
                        float fades = max(1.0 - (distance2 + ahead * ahead) / (reach * reach), 0.0);
                        horizon = max(horizon, mix(flatly, dot(way, toEye) * inversesqrt(distance2 + 1e-6), fades));
                    }
                    float rise = tilt + clamp(side * acos(clamp(horizon, -1.0, 1.0)) - tilt, -quarter, quarter);
                    open += cosine + 2.0 * rise * sin(tilt) - cos(2.0 * rise - tilt);
                }
                // Single lines can count for more than 1; all together they do not.
                result = vec2(max(share * open * 0.25, 0.0), here.z);
            }
            """;

    /// <summary>Takes the noise out of the dark corners without crossing edges.</summary>
    public const string Smooth = """
        uniform sampler2D corners;
        uniform ivec2 last;
        out vec2 result;
        void main()
        {
            ivec2 at = ivec2(gl_FragCoord.xy);
            vec2 here = texelFetch(corners, at, 0).rg;
            // A ceiling that is seen flatly goes on although each row lies much farther away. The side on which a surface goes on tells how
            // much.
            vec2 goes = vec2(min(abs(texelFetch(corners, max(at - ivec2(1, 0), ivec2(0)), 0).g - here.g), abs(texelFetch(corners, min(at + ivec2(1, 0), last), 0).g - here.g)),
                min(abs(texelFetch(corners, max(at - ivec2(0, 1), ivec2(0)), 0).g - here.g), abs(texelFetch(corners, min(at + ivec2(0, 1), last), 0).g - here.g)));
            float total = 0.0, sum = 0.0;
            for (int y = -2; y < 2; y++)
                for (int x = -2; x < 2; x++)
                {
                    vec2 other = texelFetch(corners, clamp(at + ivec2(x, y), ivec2(0), last), 0).rg;
                    float beyond = max(abs(other.g - here.g) - 1.5 * dot(goes, abs(vec2(x, y))), 0.0);
                    float weight = max(0.001, 1.0 - beyond / (0.02 * here.g + 0.02));
                    sum += other.r * weight;
                    total += weight;
                }
            result = vec2(sum / total, here.g);
        }
        """;

    /// <summary>Keeps what is brighter than white, for the glow around it.</summary>
    public const string Bright = """
        in vec2 spot;
        uniform sampler2D light;
        uniform vec2 part;
        uniform vec2 pixel;
        uniform int across;
        out vec4 result;
        void main()
        {
            vec3 sum = vec3(0.0);
            // Each look-up between four pixels blends them; in a small picture, two by two reach as far.
            for (int y = 0; y < across; y++)
                for (int x = 0; x < across; x++)
                    sum += clamp(textureLod(light, min(spot * part + (vec2(x, y) * 2.0 - float(across - 1)) * pixel, part - pixel), 0.0).rgb - 1.1, 0.0, 3.0);
            result = vec4(sum / float(across * across), 1.0);
        }
        """;

    public const string Blur = """
        in vec2 spot;
        uniform sampler2D glow;
        uniform vec2 way;
        out vec4 result;
        void main()
        {
            // A bell curve; each look-up between two pixels blends both.
            const vec2 taps[3] = vec2[3](vec2(1.4466, 0.2572), vec2(3.3775, 0.1291), vec2(5.3131, 0.0373));
            vec3 sum = textureLod(glow, spot, 0.0).rgb * 0.1528;
            for (int i = 0; i < 3; i++)
                sum += (textureLod(glow, spot + way * taps[i].x, 0.0).rgb + textureLod(glow, spot - way * taps[i].x, 0.0).rgb) * taps[i].y;
            result = vec4(sum, 1.0);
        }
        """;

    /// <summary>Turns amounts of light into the picture that people see.</summary>
    public const string Develop =
        Depth
        + """
            in vec2 spot;
            uniform sampler2D light;
            uniform sampler2D corners;
            uniform sampler2D glow;
            uniform vec2 part;
            uniform vec2 cells;
            uniform vec4 grading;
            // One over what counts as white, and up to where colours are shown as they are.
            uniform vec4 white;
            uniform float glowing;
            uniform float ground;
            out vec4 result;

            vec3 tones(vec3 x)
            {
                // Straight for the colours of things, bent where windows and the sun's patches would burn out: Reinhard's curve with a
                // white of 4, above a knee.
                float knee = white.w;
                vec3 over = max(x - knee, 0.0) / (1.0 - knee);
                return min(x, knee) + (1.0 - knee) * over * (1.0 + over / 16.0) / (1.0 + over);
            }

            vec3 shown(vec3 x)
            {
                // Three roots come as close to sRGB as the eye can tell, and are faster than powers: Chilliant's approximation, 2012.
                vec3 a = sqrt(x), b = sqrt(a), c = sqrt(b);
                return mix(x * 12.92, 0.585122381 * a + 0.783140355 * b - 0.368262736 * c, step(0.0031308, x));
            }

            #ifdef MOVING
            // Soon replaced: nobody sees that corners are a little blurred across edges.
            float shade(float here) { return textureLod(corners, min(spot * cells, cells - 0.5) / vec2(textureSize(corners, 0)), 0.0).r; }
            #else
            float shade(float here)
            {
                vec2 p = spot * cells - 0.5;
                ivec2 corner = ivec2(floor(p));
                vec2 f = p - vec2(corner);
                float sum = 0.0, total = 0.0, reach = 0.03 * here + 0.02 + min(2.0 * fwidth(here), 0.06 * here);
                for (int i = 0; i < 4; i++)
                {
                    ivec2 o = ivec2(i & 1, i >> 1);
                    vec2 other = texelFetch(corners, clamp(corner + o, ivec2(0), ivec2(cells) - 1), 0).rg;
                    float weight = mix(1.0 - f.x, f.x, float(o.x)) * mix(1.0 - f.y, f.y, float(o.y)) + 0.01;
                    weight *= max(0.002, 1.0 - abs(other.g - here) / reach);
                    sum += other.r * weight;
                    total += weight;
                }
                return sum / total;
            }

            // How much nearer both sides together are than on a plane, which goes on evenly in the inverse of its distance; and how far
            // apart they are.
            vec2 rise(float here, ivec2 at, ivec2 step, ivec2 last)
            {
                float one = away(texelFetch(depth, min(at + step, last), 0).r), other = away(texelFetch(depth, max(at - step, ivec2(0)), 0).r);
                return vec2(here - 2.0 * one * other / (one + other), abs(one - other));
            }

            // Mouldings and grooves are finer than the picture of the corners: light hardly reaches the foot of their steps.
            float foot(float here)
            {
                ivec2 at = ivec2(gl_FragCoord.xy), last = ivec2(vec2(textureSize(depth, 0)) * part) - 1;
                float pixel = 2.0 * lens.x * (parallel > 0.5 ? 1.0 : here) / float(last.x + 1), shade = 0.0;
                for (int i = 0; i < 2; i++)
                {
                    ivec2 way = ivec2(1 - i, i);
                    vec2 near = rise(here, at, way, last);
                    // Where walls meet, it rises on and on.
                    float step = min(near.x, 2.0 * near.x - rise(here, at, 2 * way, last).x);
                    shade += clamp(4.0 * step / (pixel + near.y) - 0.3, 0.0, 1.0) * (1.0 - smoothstep(0.1, 0.4, near.x));
                }
                return min(shade, 1.0);
            }
            #endif

            void main()
            {
                vec2 p = spot * part;
                vec4 lit = texelFetch(light, ivec2(gl_FragCoord.xy), 0);
                float stored = texelFetch(depth, ivec2(gl_FragCoord.xy), 0).r;
                // Light thrown back and forth in a corner brightens it and takes on its colour: the multiple bounces of GTAO.
                float open = min(shade(away(stored)), 1.0);
                // A photo has been through the tones already: white walls darken like others.
                #ifdef PHOTO
                bool photo = lit.a > 1.5;
                #else
                const bool photo = false;
                #endif
                vec3 own = clamp((photo ? tones(lit.rgb) : lit.rgb) * 0.9, 0.0, 0.95);
                vec3 back = ((2.0404 * own - 0.3324) * open + 0.6417 - 4.7951 * own) * open + 2.7552 * own + 0.6903;
                // The light that has spread in the scene knows its corners already, if only roughly.
                vec3 left = mix(vec3(1.0), max(vec3(open), back * open), photo ? 1.0 : lit.a * 0.85);
                vec3 colour = photo ? lit.rgb : lit.rgb * left;
                #ifndef MOVING
                if (!photo) colour *= 1.0 - 0.35 * foot(away(stored));
                #endif
                if (glowing > 0.0) colour += textureLod(glow, spot, 0.0).rgb * glowing;
                colour = tones(colour * white.rgb * exp2(grading.y));
                if (photo) colour *= left;
                colour = clamp(shown(colour), 0.0, 1.0);
                #ifdef GRADED
                {
                    vec3 graded = mix(colour, colour * colour * (3.0 - 2.0 * colour), 0.35);
                    graded = mix(vec3(dot(graded, vec3(0.2126, 0.7152, 0.0722))), graded, 1.1) * vec3(1.02, 1.0, 0.97);
                    colour = mix(colour, clamp(graded, 0.0, 1.0), grading.x);
                }
                #endif
                #ifdef EDGES
                // A surface continues evenly in depth; where it does not, there is an edge.
                vec2 step = 1.0 / vec2(textureSize(depth, 0));
                float z = 1.0 / away(stored), bend = 0.0;
                for (int i = 0; i < 4; i++)
                {
                    vec2 o = (i == 0 ? vec2(1, 0) : i == 1 ? vec2(0, 1) : i == 2 ? vec2(1, 1) : vec2(1, -1)) * step;
                    float one = 1.0 / away(textureLod(depth, clamp(p + o, vec2(0.0), part - step), 0.0).r);
                    float other = 1.0 / away(textureLod(depth, clamp(p - o, vec2(0.0), part - step), 0.0).r);
                    bend = max(bend, abs(one + other - 2.0 * z) / z);
                }
                vec3 paper = mix(vec3(0.98, 0.97, 0.95), vec3(dot(colour, vec3(0.3333))), 0.12);
                colour = mix(paper, vec3(0.12, 0.11, 0.10), smoothstep(0.0012, 0.006, bend) * 0.9);
                #endif
                result = vec4(colour, stored < 1.0 ? 1.0 : ground);
            }
            """;

    /// <summary>
    /// A single picture has steps along its edges: looks where the edge runs, and blends along it. This is Lottes' FXAA in its short
    /// version.
    /// </summary>
    const string Smoothed = """
        vec4 smoothed(sampler2D picture, vec2 p, vec2 pixel)
        {
            const vec3 bright = vec3(0.299, 0.587, 0.114);
            vec4 colour = textureLod(picture, p, 0.0);
            float a = dot(textureLod(picture, p + vec2(-pixel.x, pixel.y) * 0.5, 0.0).rgb, bright), b = dot(textureLod(picture, p + pixel * 0.5, 0.0).rgb, bright);
            float c = dot(textureLod(picture, p - pixel * 0.5, 0.0).rgb, bright), d = dot(textureLod(picture, p + vec2(pixel.x, -pixel.y) * 0.5, 0.0).rgb, bright);
            float own = dot(colour.rgb, bright);
            float low = min(own, min(min(a, b), min(c, d))), high = max(own, max(max(a, b), max(c, d)));
            vec2 way = vec2((c + d) - (a + b), (a + c) - (b + d));
            way = clamp(way / (min(abs(way.x), abs(way.y)) + 0.03 * (a + b + c + d) + 0.004), -6.0, 6.0) * pixel;
            vec4 near = 0.5 * (textureLod(picture, p + way * 0.1667, 0.0) + textureLod(picture, p - way * 0.1667, 0.0));
            vec4 wide = 0.5 * near + 0.25 * (textureLod(picture, p + way * 0.5, 0.0) + textureLod(picture, p - way * 0.5, 0.0));
            float kept = dot(wide.rgb, bright);
            vec4 blended = kept < low || kept > high ? near : wide;
            return high - low > 0.04 ? blended : colour;
        }

        """;

    /// <summary>
    /// Brings something new into a kept picture. Where the same surfaces are seen as before, only what the new thing does to their light is
    /// added.
    /// </summary>
    public const string Change =
        Smoothed
        + """
            in vec2 spot;
            uniform sampler2D kept;
            uniform sampler2D news;
            uniform sampler2D before;
            uniform sampler2D depth;
            uniform sampler2D depthBefore;
            uniform vec2 pixel;
            uniform vec2 low;
            uniform vec2 high;
            uniform float seam;
            out vec4 result;
            bool differs(ivec2 at) { return texelFetch(depth, at, 0).r != texelFetch(depthBefore, at, 0).r; }
            void main()
            {
                ivec2 at = ivec2(gl_FragCoord.xy), last = textureSize(depth, 0) - 1;
                bool other = differs(at) || differs(ivec2(max(at.x - 1, 0), at.y)) || differs(ivec2(min(at.x + 1, last.x), at.y)) ||
                    differs(ivec2(at.x, max(at.y - 1, 0))) || differs(ivec2(at.x, min(at.y + 1, last.y)));
                vec2 inside = min(gl_FragCoord.xy - low, high - gl_FragCoord.xy);
                float counts = clamp(min(inside.x, inside.y) / seam, 0.0, 1.0);
                #ifdef ROUGH
                vec4 old = smoothed(kept, spot, pixel);
                #else
                vec4 old = texelFetch(kept, at, 0);
                #endif
                vec3 change = texelFetch(news, at, 0).rgb - texelFetch(before, at, 0).rgb;
                result = other ? smoothed(news, spot, pixel) : vec4(old.rgb + change * counts, old.a);
            }
            """;

    /// <summary>Puts the finished picture on the screen; a trace of noise keeps soft tones free of bands.</summary>
    public const string Show =
        Smoothed
        + """
            in vec2 spot;
            uniform sampler2D picture;
            uniform vec2 part;
            uniform vec2 pixel;
            uniform float sharpness;
            out vec4 result;
            void main()
            {
                vec2 p = min(spot * part, part - 0.5 * pixel);
                vec4 colour = textureLod(picture, p, 0.0);
                #ifdef ROUGH
                colour = smoothed(picture, p, pixel);
                #endif
                #ifdef SHARP
                vec3 around = textureLod(picture, spot * part + vec2(pixel.x, 0.0), 0.0).rgb + textureLod(picture, spot * part - vec2(pixel.x, 0.0), 0.0).rgb +
                    textureLod(picture, spot * part + vec2(0.0, pixel.y), 0.0).rgb + textureLod(picture, spot * part - vec2(0.0, pixel.y), 0.0).rgb;
                colour.rgb += (colour.rgb - around * 0.25) * sharpness;
                #endif
                // Interleaved gradient noise, as on surfaces.
                float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
                result = vec4(colour.rgb + (noise - 0.5) / 255.0, colour.a);
            }
            """;
}

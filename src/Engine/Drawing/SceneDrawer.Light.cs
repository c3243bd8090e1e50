/*
 * Draws one layer of a camera's picture of the scene. DrawLayer brings the sun's shadow up to
 * date, gathers what the eye sees, draws the mirror's view if a mirror is in sight, then the world
 * itself, and hands the result to the darkroom. DrawWorld serves the camera, the mirror and the
 * surroundings alike; through DrawThings it first has TellFrame fill and upload the shared frame
 * data, which the drawing and the light metering then read. Shadow and surroundings are drawn
 * again only when stamps of what they depend on have changed.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

// How the light of the scene gets into a picture.
public sealed partial class SceneDrawer
{
    // Shifts within a pixel, and over the sun's disc, that cover both evenly however many of them are used.
    static float Spread(int number, int kind)
    {
        // Mirrors the digits of the number, written in base kind, behind the point. For 6 in base
        // 2, which is 110, the sum grows by 0, 0.25 and 0.125 to 0.375. The result is at least 0
        // and below 1, and number 0 gives 0. Kind must be 2 or more, as dividing by 1 would never
        // end the loop.
        var (share, sum) = (1f, 0f);
        for (var i = number; i > 0; i /= kind)
        {
            share /= kind;
            sum += share * (i % kind);
        }
        return sum;
    }

    readonly ShaderProgram background;
    readonly uint frameBlock;
    /// <summary>
    /// The camera's own list must outlast the mirror's drawing, since DrawLayer still reads it
    /// afterwards. That is why views from elsewhere are gathered into a second list.
    /// </summary>
    readonly SurfaceList seen = new(),
        seenElsewhere = new();
    readonly Action<Viewpoint> drawSurroundings;
    /// <summary>
    /// Holds what the latest TellFrame wrote. Measure reads it, so it has to run after a DrawWorld
    /// for the same scene.
    /// </summary>
    FrameData frame;
    (ulong Stamp, int Place) shadowIsFor;
    ulong reflectionIsFor;

    /// <param name="moving">Another picture follows at once, so this one is only laid over nothing.</param>
    void DrawLayer(Camera camera, ViewPicture view, bool moving = false)
    {
        pictures.IsMoving = moving;
        (surfaces.IsMoving, surfaces.Size) = (moving && view.Samples == 0, view.Part.Y);
        var layer = view.Layers;
        // Comes before any DrawWorld, because TellFrame copies the shadow's matrix and DrawThings
        // binds its picture. When frugal, layers 2 and 3 both ask for place 1, and the second
        // finds the shadow already there.
        DrawShadow(PlaceOnSun(layer));
        var eye = EyeOf(camera, view, layer);
        // Has to come before photo.Shown is read, both in the next step and in DrawBackground.
        photo.Begin(camera, view.Width / (float)view.Height, view.Height);
        seen.Gather(world!.Contents, eye, findMirror: true, photo: photo.Shown is not null);
        if (seen.Mirror is { } face)
            DrawMirror(camera, view, eye, face);

        // DrawWorld clears and draws into whatever is bound, so the target and viewport are set
        // only after the mirror has had its turn.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.SceneFrame);
        gl.Viewport(0, 0, (uint)view.DrawnWidth, (uint)view.DrawnHeight);
        DrawWorld(eye, camera, seen, view.DrawnWidth, view.DrawnHeight, layer);
        // A multisampled frame has to be resolved into a plain one before it can be developed.
        // Both rectangles are equal, and the filter must be Nearest because OpenGL refuses any
        // other when depth is copied too.
        if (view.Samples > 0)
        {
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, view.SceneFrame);
            gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, view.LightFrame);
            gl.BlitFramebuffer(
                0,
                0,
                view.DrawnWidth,
                view.DrawnHeight,
                0,
                0,
                view.DrawnWidth,
                view.DrawnHeight,
                ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit,
                BlitFramebufferFilter.Nearest
            );
        }
        darkroom.Develop(camera, view, eye, moving, seen.ShowsPhoto, WhiteOf(camera));
    }

    // In software, two pictures share one place on the sun's disc.
    int PlaceOnSun(int layer) => frugal ? layer / 2 : layer;

    /// <summary>
    /// Layer 0 is not shifted, nor is any layer when multisampling is 0. Otherwise the shift stays
    /// within one part in DrawnWidth and DrawnHeight to either side: layer 1 gives 0 across and
    /// -1/3 of such a part in height, layer 2 gives -1/2 and 1/3.
    /// </summary>
    Viewpoint EyeOf(Camera camera, ViewPicture view, int layer)
    {
        var eye = Viewpoint.Of(camera, view.Width / (float)view.Height) with { Height = view.Height };
        return layer == 0 || world!.Quality.Multisampling == 0
            ? eye
            : eye with
            {
                Shift = new Vector2((Spread(layer, 2) * 2 - 1) / view.DrawnWidth, (Spread(layer, 3) * 2 - 1) / view.DrawnHeight),
            };
    }

    Vector3? WhiteOf(Camera camera) => camera.Meter is { } meter ? Measure(meter) : null;

    /// <summary>What a white surface sends back there.</summary>
    Vector3 Measure(in LightMeter meter)
    {
        // Drops the fourth component, which in these frame values carries something other than
        // light or direction.
        static Vector3 Of(Vector4 light) => new(light.X, light.Y, light.Z);
        // Seen nearly straight on.
        var light =
            irradiance.At(meter.Place, meter.Normal) * Of(frame.Fill) * 1.06f
            + Of(frame.SunLight) * MathF.Max(0, Vector3.Dot(Of(frame.SunWay), meter.Normal));
        // Starts at 1 because the first sun is already counted through the frame. Forward is the
        // way the light travels, hence the minus: a surface facing the sun gets a positive share,
        // one turned away gets none.
        for (var i = 1; i < world!.Contents.Suns.Count; i++)
            light +=
                Look.Linear(world.Contents.Suns[i].Colour)
                * world.Contents.Suns[i].Intensity
                * MathF.Max(0, -Vector3.Dot(world.Contents.Suns[i].Object.Forward, meter.Normal));
        // Both limits keep later arithmetic away from zero. Light of 0.5 at brightness 0.25 gives
        // 2, at brightness 0 it gives 50, and no light at all gives 0.001 in each channel.
        return Vector3.Max(light / MathF.Max(meter.Brightness, 0.01f), new Vector3(1e-3f));
    }

    /// <summary>Has everything unpacked that a drawing would need.</summary>
    void AskForTextures(Camera camera, ViewPicture view)
    {
        seen.Gather(world!.Contents, Viewpoint.Of(camera, view.Width / (float)view.Height) with { Height = view.Height });
        // The answer is dropped on purpose: asking is what sets the unpacking going.
        for (var i = 0; i < seen.Count; i++)
            pictures.Has(seen[i].Look);
    }

    void DrawShadow(int place)
    {
        if (world!.Contents.Suns is not [{ Shadows: true } sun, ..])
            return;
        // Whatever changes the shadow must go into this stamp, or an outdated one is kept. Leaving
        // out the moving things counts as well, so switching that on or off draws the shadow anew.
        var stamp = new Stamp(shapesStamp);
        stamp.Add(lightStamp);
        stamp.Add(leavesOut ? 1 : 0);
        // A moving camera is served by any of the shadows that a picture at rest is made of.
        if (shadowIsFor.Stamp == stamp.Value && (shadowIsFor.Place == place || place == 0))
            return;
        shadowIsFor = (stamp.Value, place);
        // Place 0 is the middle of the disc and needs its own case, since Spread gives 0 there and
        // the formula would yield the corner (-1, -1). Place 1 becomes (0, -1/3).
        var shift = place == 0 ? Vector2.Zero : new Vector2(Spread(place, 2), Spread(place, 3)) * 2 - Vector2.One;
        shadow.Draw(world.Contents, -sun.Object.Forward, shift);
    }

    void DrawMirror(Camera camera, ViewPicture view, in Viewpoint from, (Vector3 Place, Vector3 Normal, Bounds Bounds) face)
    {
        var inside = from.In(face.Place, face.Normal);
        seenElsewhere.Gather(world!.Contents, inside);
        var (width, height) = mirror.Begin(view, from, face.Bounds);
        DrawWorld(inside, camera, seenElsewhere, width, height, view.Layers);
        mirror.End();
    }

    /// <summary>Takes the picture that shiny things mirror, when it no longer shows the room as it is.</summary>
    void PictureSurroundings()
    {
        var stamp = new Stamp(shapesStamp);
        stamp.Add(lightStamp);
        stamp.Add(irradiance.Version, pictures.Version);
        // Without any irradiance yet, the stamp is not remembered, so a later call tries again.
        if (stamp.Value == reflectionIsFor || irradiance.Version == 0)
            return;
        reflectionIsFor = stamp.Value;
        surfaces.IsMoving = false;
        DrawShadow(0);
        reflection.Take(irradiance.Middle, irradiance.Size, drawSurroundings);
    }

    /// <summary>
    /// Having no camera has effects further down: no texts, no photo behind, white background
    /// colours, and a reflection strength of 0, so the surroundings are not mirrored in their own
    /// picture.
    /// </summary>
    void DrawSurroundings(Viewpoint side)
    {
        seenElsewhere.Gather(world!.Contents, side, unseen: true);
        DrawWorld(side, null, seenElsewhere, RoomReflection.Size, RoomReflection.Size, 0);
    }

    void DrawWorld(in Viewpoint from, Camera? camera, SurfaceList list, int width, int height, int turn)
    {
        // Colour needs no clearing, as the background fills what the solids leave open. The clear
        // works only while depth writing is on, which DrawBackground therefore restores.
        gl.Clear(ClearBufferMask.DepthBufferBit);
        DrawThings(from, camera, list, width, height, turn, withBackground: true);
    }

    void DrawThings(in Viewpoint from, Camera? camera, SurfaceList list, int width, int height, int turn, bool withBackground = false)
    {
        // Goes first, because the sun's way and the number of lamps are read back from the frame a
        // few steps below.
        TellFrame(from, camera is not null, width, height, turn);
        Bind(3, TextureTarget.Texture2D, shadow.Picture);
        irradiance.Bind(4);
        // While the mirror's picture is being drawn it cannot be read as well, so a white one
        // takes its place.
        Bind(7, TextureTarget.Texture2D, from.Mirrored ? pictures.White : mirror.Picture);
        if (list.ShowsPhoto)
            irradiance.BindShade(1);
        surfaces.Eye = from.Position;
        (surfaces.TowardsSun, surfaces.HasLamps) = (new Vector3(frame.SunWay.X, frame.SunWay.Y, frame.SunWay.Z), frame.View.W > 0);
        (surfaces.Surroundings, surfaces.MirrorsRoom) = (Surroundings, Surroundings == reflection.Cube);
        // The order matters: solids set the depth, the background fills the gaps, and see-through
        // things come later because they need to blend with what lies behind them.
        surfaces.DrawSolids(list, from.Mirrored);
        if (withBackground)
            DrawBackground(from, camera, width / (float)height);
        flat.DrawShadows(world!.Contents, from);
        surfaces.DrawSeeThrough(list, from.Mirrored);
        if (camera is not null)
            flat.DrawTexts(world.Contents, from);
    }

    /// <summary>
    /// Prefers the panorama of the first sky. A cube of 0 means there is none to use, and the
    /// room's own picture steps in.
    /// </summary>
    uint Surroundings =>
        world!.Contents.Skies is [{ Reflections: { } panorama }, ..] && panoramas.Of(panorama) is var cube and not 0
            ? cube
            : reflection.Cube;

    unsafe void TellFrame(in Viewpoint from, bool reflects, int width, int height, int turn)
    {
        var contents = world!.Contents;
        var sun = contents.Suns.Count > 0 ? contents.Suns[0] : null;
        var sky = contents.Skies.Count > 0 ? contents.Skies[0] : null;
        frame.ToClip = from.ToClip;
        frame.ToShadow = shadow.ToShadow;
        frame.Eye = new Vector4(from.Position, from.Parallel ? 1 : 0);
        // Without a sun the way still points up, so that it stays a usable direction, while the
        // light is zero. The fourth value is 0 when there are no shadows.
        frame.SunWay = new Vector4(sun is null ? Vector3.UnitY : -sun.Object.Forward, sun is { Shadows: true } ? shadow.Texel : 0);
        frame.SunLight = new Vector4(
            sun is null ? Vector3.Zero : Look.Linear(sun.Colour) * sun.Intensity * 4 * irradiance.Sun,
            shadow.SoftEdge
        );
        frame.VolumeCorner = new Vector4(irradiance.Corner, irradiance.StepOff);
        frame.VolumeSize = new Vector4(Vector3.One / irradiance.Size, SunShadow.Soft);
        frame.Fill = new Vector4(
            sky is null ? Vector3.One : Look.Linear(sky.Colour) * sky.Intensity,
            reflects ? sky?.ReflectionStrength ?? 1 : 0
        );
        // A floor without walls has nothing beside it that it could mirror from near.
        var ownRoom = reflection.IsPictured && sky?.Reflections is null && irradiance.Size.Y > LitSpace.UnitsPerMetre;
        // The logarithm counts the halvings from the cube's side down to one texel: a side of 256
        // would give 8. It has to match the cube that Surroundings picks.
        frame.RoomEye = new Vector4(reflection.Eye, MathF.Log2(Surroundings == reflection.Cube ? RoomReflection.Size : Panoramas.Size));
        frame.RoomMin = new Vector4(irradiance.Corner, ownRoom ? 0 : 1);
        frame.RoomMax = new Vector4(irradiance.Corner + irradiance.Size, 0);
        frame.RoomMean = reflection.Mean;
        frame.Pixel = new Vector4(1f / width, 1f / height, turn, mirror.Part);
        frame.Cut = from.Cut;
        // TellLamps also fills the lamp arrays of the frame, so it must run before the upload.
        frame.View = new Vector4(from.Forward, TellLamps(contents));
        gl.BindBuffer(BufferTargetARB.UniformBuffer, frameBlock);
        // The frame is a field of an object that the collector may move, so it is pinned while
        // OpenGL copies it. Each call replaces the whole buffer, which leaves earlier draws their
        // own data.
        fixed (FrameData* data = &frame)
            gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(FrameData), data, BufferUsageARB.StreamDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, frameBlock);
    }

    /// <summary>
    /// Further suns come first, then lamps, in one shared count. Three suns and five lamps make 7;
    /// beyond MostLamps the rest is dropped, lamps before suns.
    /// </summary>
    int TellLamps(SceneContents contents)
    {
        var count = 0;
        for (var i = 1; i < contents.Suns.Count && count < FrameData.MostLamps; i++, count++)
        {
            var sun = contents.Suns[i];
            frame.LampPlaces[count] = Vector4.Zero;
            // No cosine is as low as -2, so every direction lies within this cone.
            frame.LampWays[count] = new Vector4(sun.Object.Forward, -2);
            frame.LampLights[count] = new Vector4(Look.Linear(sun.Colour) * sun.Intensity, 0);
        }
        for (var i = 0; i < contents.Lamps.Count && count < FrameData.MostLamps; i++, count++)
        {
            var lamp = contents.Lamps[i];
            frame.LampPlaces[count] = new Vector4(lamp.Object.Position, lamp.Range);
            // Stores the cosine of half the cone: 90 degrees give about 0.707, 180 give 0. A full
            // circle takes -2, like the suns.
            frame.LampWays[count] = new Vector4(
                lamp.Object.Forward,
                lamp.Cone >= 360 ? -2 : MathF.Cos(float.DegreesToRadians(lamp.Cone / 2))
            );
            frame.LampLights[count] = new Vector4(Look.Linear(lamp.Colour) * lamp.Intensity, 0);
        }
        return count;
    }

    void DrawBackground(in Viewpoint from, Camera? camera, float aspect)
    {
        background.Use();
        // A mirror shows what is behind the camera, which no photo does.
        var behind = camera is null || from.Mirrored ? null : photo.Shown;
        // A photo wins over everything else; the outside is shown without a camera or when the
        // camera asks for it; otherwise the two background colours remain.
        background.Set(
            "kind",
            behind is not null ? 1
                : camera is null || camera.ShowsOutside ? 2
                : 0
        );
        background.Set(
            "above",
            new Vector4(camera is null ? Vector3.One : Tones.LightFor(camera.BackgroundAbove), camera is null ? 4 : 2.1f)
        );
        background.Set("below", new Vector4(camera is null ? Vector3.One : Tones.LightFor(camera.BackgroundBelow), 1));
        background.Set("right", from.Right * from.HalfView.X);
        background.Set("top", from.Up * from.HalfView.Y);
        background.Set("ahead", from.Forward);
        if (behind is not null)
        {
            Bind(0, TextureTarget.Texture2D, behind.Name);
            background.Set("photo", new Vector4(PhotoPass.SeenPart(camera!.BackgroundPicture!, aspect), 0, 0));
        }
        // Puts the background at the farthest depth without writing any, so it stays behind the
        // solids. Both settings must be put back, or later drawing would land at that depth and
        // leave none of its own.
        gl.DepthMask(false);
        gl.DepthRange(1, 1);
        darkroom.DrawAll();
        gl.DepthRange(0, 1);
        gl.DepthMask(true);
    }

    /// <summary>
    /// Leaves the given unit active, so a texture bound directly afterwards goes to that unit too.
    /// </summary>
    void Bind(int unit, TextureTarget kind, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(kind, texture);
    }
}

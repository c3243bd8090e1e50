using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The cameras of this machine; where it has none, those that stand in for them.</summary>
public sealed unsafe class SystemCameras(ICameras standIn) : ICameras
{
    /// <summary>
    /// Null until the first search; then the outcome of starting SDL's camera part, which is not
    /// tried a second time even after a failure.
    /// </summary>
    bool? works;

    public IReadOnlyList<CameraDevice> Devices
    {
        get
        {
            var found = Find();
            return found.Count > 0
                ?
                [
                    .. found.Select(camera => new CameraDevice(
                        camera.Name,
                        SDL_GetCameraPosition(camera.Id) == SDL_CameraPosition.SDL_CAMERA_POSITION_FRONT_FACING
                    )),
                ]
                : standIn.Devices;
        }
    }

    public ICameraPicture Open(string device)
    {
        var found = Find();
        // Find gives a default tuple when no name matches, whose Name is null; the pattern tells
        // that from a hit.
        return found.Find(camera => camera.Name == device) is { Name: not null } camera
            ? new Live(device, camera.Id)
            : standIn.Open(device);
    }

    /// <summary>Two cameras of the same make get names that differ.</summary>
    List<(string Name, SDL_CameraID Id)> Find()
    {
        var found = new List<(string Name, SDL_CameraID Id)>();
        if (!(works ??= SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_CAMERA)))
            return found;
        using var cameras = SDL_GetCameras();
        for (var i = 0; cameras is not null && i < cameras.Count; i++)
        {
            var own = SDL_GetCameraName(cameras[i]) is { Length: > 0 } given ? given : "Camera";
            var name = own;
            // Counts up until the name is free: three cameras called "Camera" become "Camera",
            // "Camera 2" and "Camera 3". The numbers follow SDL's order, so a name can pass to
            // another camera when one is unplugged.
            for (var number = 2; found.Exists(camera => camera.Name == name); number++)
                name = $"{own} {number}";
            found.Add((name, cameras[i]));
        }
        return found;
    }

    sealed class Live(string device, SDL_CameraID id) : ICameraPicture
    {
        // More than a panel shows or a code needs costs time with every picture.
        const int MostPixels = 1280 * 960;

        SDL_Camera* camera;
        Texture? picture;

        public string Device => device;
        public bool Playing => camera is not null;
        public int Turned { get; private set; }
        public bool UpsideDown => false;

        public Texture? Picture
        {
            get
            {
                // Reading has a side effect: it may replace the texture, or close the camera when
                // leave was denied, and then gives null.
                if (camera is not null)
                    TakeLatest();
                return picture;
            }
        }

        public void Play()
        {
            if (camera is not null)
                return;
            var wanted = ChooseFormat();
            // A width of 0 means that no listed format was small enough; null then leaves the
            // choice to SDL, and the limit on pixels no longer holds.
            camera = SDL_OpenCamera(id, wanted.width > 0 ? &wanted : null);
            if (camera is null)
                Log.Warning($"The camera \"{device}\" does not open: {SDL_GetError()}");
        }

        /// <summary>The largest size that is not too large, with the pixels in the order that textures have.</summary>
        SDL_CameraSpec ChooseFormat()
        {
            // Starts at 0 × 0, so the first format within the limit wins and later ones must be
            // larger. Of 1920 × 1080, 1280 × 720 and 640 × 480, the first exceeds 1,228,800 pixels
            // and the second is taken with 921,600.
            var best = new SDL_CameraSpec();
            using var formats = SDL_GetCameraSupportedFormats(id);
            for (var i = 0; formats is not null && i < formats.Count; i++)
                if (
                    formats[i] is var format
                    && format.width * format.height is var size
                    && size <= MostPixels
                    && size > best.width * best.height
                )
                    best = format;
            // SDL names these formats by the bits of a whole number, so the name depends on the
            // byte order; in memory both are red, green, blue, alpha.
            best.format = BitConverter.IsLittleEndian ? SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 : SDL_PixelFormat.SDL_PIXELFORMAT_RGBA8888;
            best.colorspace = SDL_Colorspace.SDL_COLORSPACE_SRGB;
            return best;
        }

        /// <summary>The user may still be asked for leave, and a camera delivers less often than is asked.</summary>
        void TakeLatest()
        {
            if (SDL_GetCameraPermissionState(camera) == SDL_CameraPermissionState.SDL_CAMERA_PERMISSION_STATE_DENIED)
            {
                Log.Warning($"The camera \"{device}\" may not be used.");
                Stop();
                return;
            }
            ulong time;
            var frame = SDL_AcquireCameraFrame(camera, &time);
            // No new frame since the last look: the former picture stays as it is.
            if (frame is null)
                return;
            Turned = (int)SDL_GetFloatProperty(SDL_GetSurfaceProperties(frame), SDL_PROP_SURFACE_ROTATION_FLOAT, 0);
            // The texture is reused while the size stays the same, so holders see its pixels
            // change; another size brings a new texture.
            if (picture is null || picture.Width != frame->w || picture.Height != frame->h)
                picture = new Texture(frame->w, frame->h, new byte[frame->w * frame->h * 4], device);
            fixed (byte* to = picture.Pixels)
                SDL_ConvertPixels(
                    frame->w,
                    frame->h,
                    frame->format,
                    frame->pixels,
                    frame->pitch,
                    BitConverter.IsLittleEndian ? SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 : SDL_PixelFormat.SDL_PIXELFORMAT_RGBA8888,
                    (nint)to,
                    frame->w * 4
                );
            // The frame's pixels belong to SDL, so it goes back only after they have been
            // converted.
            SDL_ReleaseCameraFrame(camera, frame);
            picture.Changed();
        }

        public void Stop()
        {
            if (camera is not null)
                SDL_CloseCamera(camera);
            camera = null;
            picture = null;
        }
    }
}

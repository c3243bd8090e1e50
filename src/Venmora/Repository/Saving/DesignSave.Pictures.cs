using Engine;
using Venmora.Backend;

namespace Venmora;

// The user's own pictures: on walls and products, where records name them; the photo behind the room; and what the design's cards show.
sealed partial class DesignSave
{
    /// <summary>The backend has the design, but not all of its pictures.</summary>
    public bool LacksPictures { get; private set; }

    /// <summary>The backend has the design only now, or has gone back to an older state of it: its pictures may have gone too.</summary>
    bool picturesLost;

    /// <summary>
    /// Sends the pictures on walls and products that the backend does not have. Tells whether there were any: then records have changed.
    /// </summary>
    async Steps<bool> SendPictures()
    {
        var walls = (room.CustomerRoomWalls ?? [])
            .Select(wall => (Record: wall, State: StateText.Read<ObjectText_RoomWall>(wall.ObjectText)))
            .Where(wall => !string.IsNullOrEmpty(wall.State?.WImgFileServerId))
            .ToList();
        var parts = (design.CustomerRoomProducts ?? [])
            .SelectMany(product => product.CustomerRoomProductTextures ?? [])
            .Where(texture => !string.IsNullOrEmpty(texture.ObjectText))
            .ToList();
        string[] all = [.. walls.Select(wall => wall.State!.WImgFileServerId).Concat(parts.Select(part => part.ObjectText!)).Distinct()];
        var names = await Task.Run(() => Array.ConvertAll(all, path => pictures.Unsent(path, picturesLost))).InFrame();
        var unsent = all.Zip(names).Where(picture => picture.Second is not null).ToList();
        foreach (var (path, name) in unsent)
        {
            if (await Task.Run(() => pictures.Read(name!)).InFrame() is not { } file)
                continue;
            var record = new AddDesignImageViewModel
            {
                RoomDesignId = design.Id,
                Title = "WallImageTexture",
                Notes = "Note",
            };
            if (await RoomDesignRepository.SendPicture(QVS_URL.AddDesignImage, record, file) is not { Length: > 0 } id)
            {
                LacksPictures = true;
                continue;
            }
            var sent = RoomDesignRepository.FileFolder + id;
            await Task.Run(() => pictures.Note(sent, name!)).InFrame();
            foreach (var (wall, state) in walls.Where(wall => wall.State!.WImgFileServerId == path))
            {
                // The backend has them without it. Should this request arrive after a later one, it is too old.
                room.KnownWalls = SavedWork.OwnWalls(room);
                state!.WImgFileServerId = sent;
                (wall.ObjectText, room.WallsUnanswered) = (RecordJson.WritePlain(state), true);
            }
            foreach (var part in parts.Where(part => part.ObjectText == path))
                part.ObjectText = sent;
            session.Designer?.PictureSent(path, sent);
        }
        return unsent.Count > 0;
    }

    /// <summary>The photo of a design counts only when it is newer than the design, so it follows every save.</summary>
    async Steps SendPhoto()
    {
        if (photo is not var (record, file))
            return;
        Show(SaveStep.Photo);
        await KeepPainted();
        var path = record.ImageUrl!;
        // It could not be fetched when the design was opened.
        if (file.Length == 0)
            file = await session.FetchPicture(path, DesignPictures.Photo) ?? [];
        photo = (record, file);
        var sending = Repository.PhotoFor(design, record.Twin());
        if (
            file.Length > 0
            && await RoomDesignRepository.SendPicture(QVS_URL.AddDesignImage, sending, file) is { Length: > 0 } id
            && await IsShown(RoomDesignRepository.FileFolder + id, path)
        )
        {
            photo = null;
            await Keep(design);
        }
        else
            LacksPictures = true;
    }

    /// <summary>Whoever has saved the design while its photo was on its way has not seen that, and it is not shown with his state.</summary>
    async Steps<bool> IsShown(string sent, string path)
    {
        await Task.Run(() => pictures.Note(sent, pictures.NameOf(path))).InFrame();
        var there = (await Designs.GetDesigns(room.Id, project.Id)).Record?.Find(stored => stored.Id == design.Id);
        return there is null || there.ModifyNr <= design.ModifyNr;
    }

    /// <summary>The photo behind the room is one that this device has never had, and not the one that the design was opened with.</summary>
    async Steps<bool> HasUnknownPhoto(RoomDesignDTO there) =>
        Repository.PhotoOf(there)?.ImageUrl is { } path
        && path != Repository.PhotoOf(opened)?.ImageUrl
        && !await Task.Run(() => pictures.Knows(path)).InFrame();

    /// <summary>What is painted on the photo stays on this device, whichever version of the design is opened.</summary>
    async Steps KeepPainted()
    {
        if (photo is { Record: { ImageUrl: { } path, Painted: { } painted } })
            await Task.Run(() => pictures.NotePainted(design.Id, path, painted)).InFrame();
    }

    /// <summary>The design as this device keeps it until its photo has arrived too: whoever opens it before that is asked.</summary>
    RoomDesignDTO WithoutPhoto(RoomDesignDTO stored)
    {
        var own = stored.Twin();
        own.Unanswered = [DesignMark.Of(stored, pictures)];
        return own;
    }

    /// <summary>The cards of this device's projects show it without a connection too.</summary>
    async Steps KeepCard()
    {
        var id = design.Id;
        if (picture is null || Repository.HasCardPicture(id))
            return;
        await Task.Run(() => pictures.WriteCard(id, Pictures.EncodeJpeg(picture))).InFrame();
    }

    /// <summary>Gives the design its picture for all who see its cards. A slow line holds nobody up for that.</summary>
    async Steps SendCard()
    {
        if (picture is null || Repository.HasCardPicture(design.Id))
            return;
        Show(SaveStep.CardPicture);
        var sending = session.Run(RoomDesignRepository.SendPreview(design, picture));
        var clock = session.Object.World!.Clock;
        for (var since = clock.RealNow; !sending.Done && clock.RealNow - since < Patience; )
            await Wait.NextFrame;
    }
}

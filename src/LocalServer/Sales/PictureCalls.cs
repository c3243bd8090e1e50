/*
 * Takes in pictures of designs, rooms and projects, and gives them out again. An announcing call
 * reserves a file in the caller's name, puts its download address into the record and answers with
 * the file id. UploadContent then fills that file, and the download route reads it back.
 * ProjectImages/Create differs: it records the address that was sent and answers with a design.
 */
using LocalServer.Http;
using LocalServer.Records;
using Microsoft.AspNetCore.Builder;
using Newtonsoft.Json.Linq;

namespace LocalServer.Sales;

/// <summary>A picture is announced first, which gives its file id, and its bytes follow.</summary>
static class PictureCalls
{
    public const string Download = "/File/download/";

    record NewProjectImage(int ProjectId, int CustomerRoomId, string? Title, string? Notes, string? ImageUrl);

    public static void Map(Api api)
    {
        api.Post<DesignImage>("/api/Projects/AddDesignImage", AddDesignImage);
        api.Post<DesignImage>("/api/Projects/AddDesignPreviewImage", AddPreview);
        api.Post<NewProjectImage>("/api/Projects/AddProjectImage", (call, sent) =>
        {
            var file = call.Store.ReserveFile(call.Caller.Id);
            AddProjectImage(call, sent with { ImageUrl = Download + file });
            return file;
        });
        api.Post<NewProjectImage>("/ProjectImages/Create", (call, sent) =>
        {
            AddProjectImage(call, sent);
            return DesignNamedIn(call, sent);
        });

        // FillFile gets the caller's id beside the file id, and its refusal is answered as a file
        // not found.
        api.PostBytes("/api/File/UploadContent/{file}", (call, content) =>
            call.Store.FillFile(call.Text("file"), call.Caller.Id, content) ? "True" : throw Failure.NotFound("file")
        );
        // This route gets no Call, so it opens the store itself through Database.Run. Only the
        // reading happens inside; the answer is written afterwards.
        api.Routes.MapGet(Download + "{file}", context =>
        {
            var content = api.Database.Run(store => store.ReadFile((string)context.Request.RouteValues["file"]!))
                ?? throw Failure.NotFound("file");
            return Answers.WriteBytes(context, TypeOf(content), content);
        });
    }

    static object AddDesignImage(Call call, DesignImage image)
    {
        // DesignCalls.Save sets ModifyDate one second back, so a photo announced right after a
        // save is not older than it and survives the clean-up below.
        var design = call.Design(image.RoomDesignId);
        // A background photo from before the last save is never shown again, but each one would be fetched with the design.
        if (image.Notes == DesignImage.Background)
            design.RoomDesignImages.RemoveAll(old => old.Notes == DesignImage.Background && old.CreateDate < design.ModifyDate);

        var file = call.Store.ReserveFile(call.Caller.Id);
        image.ImageUrl = Download + file;
        image.CreateDate = DateTime.Now;
        design.RoomDesignImages.Add(image);
        // The design is stored without Changed, so its ModifyDate stays earlier than the new
        // picture's time, as showing the background photo requires.
        call.Store.Put(design);
        return file;
    }

    static object AddPreview(Call call, DesignImage image)
    {
        var design = call.Design(image.RoomDesignId);
        var file = call.Store.ReserveFile(call.Caller.Id);
        design.ImageUrl = Download + file;
        // The design's ModifyNr stays as it is, so a program that has just sent a preview can save
        // again without being refused as overtaken. Only the project is marked as changed.
        call.Store.Put(design);
        call.Touch(design.ProjectId);
        return file;
    }

    static void AddProjectImage(Call call, NewProjectImage sent)
    {
        var image = new ProjectImage
        {
            Id = call.Store.NextId<ProjectImage>(),
            Title = sent.Title,
            Notes = sent.Notes,
            ImageUrl = sent.ImageUrl,
            CreateDate = DateTime.Now,
            CreatorId = call.Caller.Id,
        };
        // A room id of 0 means a picture of the project itself. With a room given, the sent
        // project id is not used, as the room knows its project.
        if (sent.CustomerRoomId == 0)
        {
            var project = call.Project(sent.ProjectId);
            project.ProjectImages.Add(image);
            call.Store.Put(project);
        }
        else
        {
            var room = call.Room(sent.CustomerRoomId);
            room.ProjectImages.Add(image);
            call.Store.Put(room);
        }
    }

    /// <summary>
    /// The program goes on with the design in the answer, but only its title, followed by a number, tells which one it is.
    /// </summary>
    static JRaw? DesignNamedIn(Call call, NewProjectImage sent)
    {
        var designs = call.Store.Of<Design>(sent.CustomerRoomId);
        // The title "Salon-3" finds the design "Salon" but not "Sal", because the hyphen is part
        // of the comparison. Without a match the design changed last is taken, and a room without
        // designs gives null.
        var design = designs.Find(design => sent.Title?.StartsWith(design.Title + "-", StringComparison.Ordinal) == true)
            ?? designs.MaxBy(design => design.ModifyDate);
        return design is null ? null : new JRaw(call.Store.FindText<Design>(design.Id));
    }

    /// <summary>
    /// Judges by the first bytes, as no type is kept with the file. The four skipped bytes of WebP
    /// hold a size, which differs from file to file. Empty or unknown content gets the general
    /// type.
    /// </summary>
    static string TypeOf(ReadOnlySpan<byte> content) =>
        content switch
        {
            [0xFF, 0xD8, ..] => "image/jpeg",
            [0x89, (byte)'P', (byte)'N', (byte)'G', ..] => "image/png",
            [(byte)'R', (byte)'I', (byte)'F', (byte)'F', _, _, _, _, (byte)'W', (byte)'E', ..] => "image/webp",
            _ => "application/octet-stream",
        };
}

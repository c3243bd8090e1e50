using System.Security.Cryptography;
using System.Text;
using LocalServer.Documents;
using LocalServer.Http;
using Microsoft.AspNetCore.Builder;
using SkiaSharp;

namespace LocalServer.Accounts;

/// <summary>Draws a picture for everybody: the same one each time for the same name, in the style that is asked for.</summary>
static class Avatars
{
    const int Smallest = 16,
        Largest = 512,
        Usual = 80;

    static readonly SKColor[] colours =
    [
        SKColor.Parse("#1F5A43"),
        SKColor.Parse("#B8643C"),
        SKColor.Parse("#3E5C76"),
        SKColor.Parse("#8C6A1E"),
        SKColor.Parse("#7A4E6D"),
        SKColor.Parse("#56706A"),
    ];

    public static void Map(Api api) => api.Routes.MapGet("/avatar/{name}", context =>
        {
            var size = int.TryParse(context.Request.Query["s"], out var wanted) ? Math.Clamp(wanted, Smallest, Largest) : Usual;
            return Answers.WriteBytes(
                context,
                "image/png",
                Draw((string)context.Request.RouteValues["name"]!, size, $"{context.Request.Query["d"]}")
            );
        });

    static byte[] Draw(string name, int size, string style)
    {
        var seed = SHA256.HashData(Encoding.UTF8.GetBytes(name));
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        var canvas = surface.Canvas;
        canvas.Scale(size / 100f);
        canvas.Clear(style == "blank" ? SKColors.White : Ink.Ground);
        using var paint = new SKPaint { IsAntialias = true, Color = colours[seed[0] % colours.Length] };
        switch (style)
        {
            case "blank":
                break;
            case "mysteryman":
                paint.Color = Ink.Caption;
                canvas.DrawCircle(50, 38, 18, paint);
                canvas.DrawOval(50, 92, 34, 30, paint);
                break;
            case "monsterid" or "wavatar":
                Face(canvas, paint, seed, horns: style == "monsterid");
                break;
            default:
                Blocks(canvas, paint, seed, round: style == "retro");
                break;
        }
        using var picture = surface.Snapshot();
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    static void Face(SKCanvas canvas, SKPaint paint, byte[] seed, bool horns)
    {
        if (horns)
            foreach (var x in (float[])[24, 76])
                canvas.DrawOval(x, 22, 7, 16, paint);
        canvas.DrawRoundRect(12, 18, 76, 72, 20 + seed[1] % 18, 20 + seed[1] % 18, paint);
        paint.Color = SKColors.White;
        var (apart, large) = (14 + seed[2] % 8, 7 + seed[3] % 5);
        foreach (var x in (float[])[50 - apart, 50 + apart])
            canvas.DrawCircle(x, 46, large, paint);
        canvas.DrawRoundRect(50 - 8 - seed[4] % 10, 68, 16 + seed[4] % 10 * 2, 5 + seed[5] % 6, 4, 4, paint);
        paint.Color = Ink.Text;
        foreach (var x in (float[])[50 - apart, 50 + apart])
            canvas.DrawCircle(x + seed[6] % 5 - 2, 47, large / 2f, paint);
    }

    /// <summary>Both halves of the pattern are alike.</summary>
    static void Blocks(SKCanvas canvas, SKPaint paint, byte[] seed, bool round)
    {
        for (var row = 0; row < 5; row++)
        for (var column = 0; column < 5; column++)
        {
            if (seed[1 + row * 3 + Math.Min(column, 4 - column)] % 2 == 0)
                continue;
            if (round)
                canvas.DrawCircle(18 + column * 16, 18 + row * 16, 8, paint);
            else
                canvas.DrawRect(10 + column * 16, 10 + row * 16, 16.2f, 16.2f, paint);
        }
    }
}

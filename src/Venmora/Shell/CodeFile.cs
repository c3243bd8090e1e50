/*
 * Lets the user pick a picture, loads it, looks for a QR code on a worker thread and reports
 * through one of two callbacks, found or refused. The steps form a routine that waits for the
 * dialog, the file and the decoding in turn, so the interface goes on meanwhile.
 */
using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>A QR code from a picture that the user chooses.</summary>
static class CodeFile
{
    /// <summary>Why nothing can be chosen. Windows always has its dialogs.</summary>
    public static string NoDialog =>
        OperatingSystem.IsLinux()
            ? Texts.Of(
                "Dosya penceresi açılamadı; \"zenity\" paketi kurulunca açılır.",
                "The dialog for files could not be opened; it needs the package \"zenity\"."
            )
            : Texts.Of("Dosya penceresi açılamadı.", "The dialog for files could not be opened.");

    public static IEnumerator Read(Action<string> found, Action<string> refused)
    {
        var choice = Device.Current.Dialogs.OpenFiles(Texts.Of("QR kodunun resmi", "Picture of the QR code"), FileKind.Pictures);
        yield return choice;
        if (choice.Error.Length > 0)
            refused(Texts.Of($"{NoDialog} Kodu yazabilirsiniz.", $"{NoDialog} You can type the code."));
        // Only the first path is used. A dialog that was closed without a choice ends here without
        // a word, since neither callback is called.
        if (choice.Value is not [var path, ..])
            yield break;
        var file = HttpRequest.ReadPicture(path);
        yield return file;
        if (file.Picture is not { } picture)
        {
            refused(Texts.Of("Bu resim açılamadı.", "This picture could not be opened."));
            yield break;
        }
        // Large photos take a moment.
        var reading = Task.Run(() => QrCode.Read(picture));
        // Result would block the interface if it were read before the task is done.
        yield return reading;
        if (reading.Result is { } code)
            found(code);
        else
            refused(Texts.Of("Bu resimde QR kodu bulunamadı.", "There is no QR code in this picture."));
    }
}

/*
 * Shows the system's dialog for opening files and turns its answer into a Choice. OpenFiles
 * returns at once; SDL calls Answered later, which finds the Question through a handle passed as a
 * bare pointer and lets it complete the Choice. The Question owns the unmanaged filter that SDL
 * reads meanwhile, and frees it after answering.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The dialogs of the desktop the program runs on. They are opened from the main loop, which has to go on for them to answer.
/// </summary>
public sealed unsafe class SystemFileDialogs(IWindow? window) : IFileDialogs
{
    public Choice<string[]> OpenFiles(string title, FileKind kind, bool several = false)
    {
        var choice = new Choice<string[]>();
        // No paths means null in the Choice, with an empty error when the user merely cancelled.
        var question = new Question(kind, (paths, error) => choice.Answer(paths is { Length: > 0 } ? paths : null, error));
        var settings = SDL_CreateProperties();
        SDL_SetStringProperty(settings, SDL_PROP_FILE_DIALOG_TITLE_STRING, title);
        if (window is not null)
            SDL_SetPointerProperty(settings, SDL_PROP_FILE_DIALOG_WINDOW_POINTER, window.Handle);
        SDL_SetBooleanProperty(settings, SDL_PROP_FILE_DIALOG_MANY_BOOLEAN, several);
        SDL_SetPointerProperty(settings, SDL_PROP_FILE_DIALOG_FILTERS_POINTER, (nint)question.Filter);
        SDL_SetNumberProperty(settings, SDL_PROP_FILE_DIALOG_NFILTERS_NUMBER, 1);
        // The handle keeps the question from being collected while only SDL knows of it.
        SDL_ShowFileDialogWithProperties(
            SDL_FileDialogType.SDL_FILEDIALOG_OPENFILE,
            &Answered,
            GCHandle.ToIntPtr(GCHandle.Alloc(question)),
            settings
        );
        SDL_DestroyProperties(settings);
        return choice;
    }

    // May come from another thread, and before the call that shows the dialog has returned.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Answered(nint userdata, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(userdata);
        var question = (Question)handle.Target!;
        // One handle is made for each dialog and freed here, so a second call with the same
        // pointer would fail.
        handle.Free();
        question.Answer(files);
    }

    /// <summary>Holds what the system reads until the user has answered.</summary>
    sealed class Question
    {
        readonly Action<string[]?, string> answer;
        public readonly SDL_DialogFileFilter* Filter;

        public Question(FileKind kind, Action<string[]?, string> answer)
        {
            this.answer = answer;
            // Unmanaged memory stays in place, whereas the garbage collector could move a managed
            // object under SDL's pointer.
            Filter = (SDL_DialogFileFilter*)NativeMemory.Alloc((nuint)sizeof(SDL_DialogFileFilter));
            Filter->name = (byte*)Marshal.StringToCoTaskMemUTF8(kind.Name);
            // SDL wants the extensions in one string, as in "png;jpg;jpeg".
            Filter->pattern = (byte*)Marshal.StringToCoTaskMemUTF8(string.Join(';', kind.Extensions));
        }

        public void Answer(byte** files)
        {
            // SDL tells failure by a null list, and cancelling by a list whose first entry is
            // null.
            if (files is null)
                answer(null, SDL_GetError() is { Length: > 0 } error ? error : "The dialog could not be shown.");
            else
            {
                var paths = new List<string>();
                for (; *files is not null; files++)
                    paths.Add(Marshal.PtrToStringUTF8((nint)(*files))!);
                answer([.. paths], "");
            }
            Marshal.FreeCoTaskMem((nint)Filter->name);
            Marshal.FreeCoTaskMem((nint)Filter->pattern);
            NativeMemory.Free(Filter);
        }
    }
}

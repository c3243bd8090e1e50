using Engine;

namespace Venmora.Shell;

/// <summary>Keeps the window open over something that would be lost, until the user has read so.</summary>
/// <param name="say">What has not been saved, and the two answers: back to it, and closing all the same.</param>
sealed class ClosingQuestion(World world, Func<bool> losesSomething, Func<(string Text, string Back, string Close)> say)
{
    SceneObject? question;

    public bool MayClose()
    {
        // Whoever insists is not asked again.
        if (!losesSomething() || question.Exists())
            return true;
        var (text, back, close) = say();
        question = world.Interface.Ask(
            Texts.Of("Venmora kapatılsın mı?", "Close Venmora?"),
            text,
            back,
            close,
            () => world.Close(MayClose),
            danger: true
        );
        return false;
    }
}

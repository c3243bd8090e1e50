/*
 * Builds a small dot and label that tell whether the server answers, and keeps them current. The
 * nested Follower asks the given question in an endless routine, notes in two flags whether it has
 * asked and whether it got through, and waits before asking again. Every frame those flags and the
 * form notices decide whether the mark is shown; its colour and words change only after an answer
 * or a change of language.
 */
using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>Says whether the server answers. Nothing is said before it was asked.</summary>
static class OnlineMark
{
    /// <param name="ask">Any small question: only that there is an answer counts.</param>
    /// <param name="notices">While one of them says that the server cannot be reached, nobody reads beside it that it can.</param>
    public static SceneObject Make(Func<HttpRequest> ask, params FormNotice[] notices)
    {
        var dot = new SceneObject("Dot", new Image { Radius = 4 }) { Rect = { Width = 8, Height = 8 } };
        var text = Ui.Label("Text", "", TextStyle.Small, Palette.Ink3);
        var mark = new SceneObject("Mark", new Row { Spacing = 6 }) { Children = { dot, text } }.Hidden();
        // Follower sits on the outer row, not on the mark it shows and hides, so hiding the mark
        // does not hide the Follower's own object.
        return new SceneObject(
            "Online",
            new Row(),
            new Follower
            {
                Mark = mark,
                Dot = dot.Need<Image>(),
                Line = text.Need<Text>(),
                Ask = ask,
                Notices = notices,
            }
        )
        {
            Children = { mark },
        };
    }

    sealed class Follower : Component, IUpdate
    {
        const float Pause = 15;

        bool asked,
            online;

        public required SceneObject Mark { get; init; }
        public required Image Dot { get; init; }
        public required Text Line { get; init; }
        public required Func<HttpRequest> Ask { get; init; }
        public required FormNotice[] Notices { get; init; }

        protected override void OnEnabled()
        {
            // Rewrites the words when the language changes, without waiting for the next answer.
            // OnDisabled takes the handler off again, so that it is not added twice.
            Translation.Changed += Write;
            Run(Watch());
        }

        protected override void OnDisabled() => Translation.Changed -= Write;

        IEnumerator Watch()
        {
            while (true)
            {
                var request = Ask();
                yield return request;
                // Must be read before the next line overwrites both flags. On the first round
                // asked is false, so a server that answers at once does not count as having come
                // back.
                var wasAway = asked && !online;
                (asked, online) = (true, !request.NotReached());
                // Only the change from away to online closes notices, and only those about the
                // missing server; other messages stay.
                if (wasAway && online)
                    foreach (var notice in Notices.Where(notice => notice.LacksServer))
                        notice.Close();
                Write();
                yield return Wait.Seconds(Pause);
            }
        }

        /// <summary>
        /// Hidden until the first answer. Afterwards offline is always shown, while online is held
        /// back as long as one notice still says the server is lacking.
        /// </summary>
        void IUpdate.Update() => Mark.Shown = asked && !(online && Array.Exists(Notices, notice => notice.LacksServer));

        void Write()
        {
            Dot.Colour = online ? Palette.AccentLine : Palette.Danger;
            Line.Content = online ? Texts.Of("Çevrimiçi", "Online") : Texts.Of("Çevrimdışı", "Offline");
        }
    }
}

using System.Collections;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// What is new, from the maker's web site, which exists in Turkish and English. Without it the home does without this section.
/// </summary>
sealed class TrendsAndNews : Component
{
    public const int MAX_RANDOM_NUMBER = 100;

    readonly SceneObject trends = Grid("Trends"),
        news = Grid("News");

    // As high as a few cards: what lies above stays as it is when they come.
    readonly SceneObject waiting = new(
        "Waiting",
        new Row
        {
            Justify = Align.Centre,
            Align = Align.Start,
            Padding = 48,
        }
    )
    {
        Rect = { MinHeight = 600 },
        Children = { new SceneObject("Ring", new Spinner()) },
    };
    readonly SceneObject section,
        trendSection,
        newsSection;
    string? language;
    bool loading;

    public TrendsAndNews()
    {
        trendSection = Section("Trendler", "Trends", trends);
        newsSection = Section("Haberler", "News", news);
        section = new SceneObject("TrendsAndNews", this, new Column { Spacing = Settings[0].ContentSpace })
        {
            Children = { trendSection, newsSection, waiting },
        };
    }

    /// <summary>The address of the web site; absent: the catalogue's server has the news.</summary>
    public static string? Site { get; set; }

    /// <summary>One for each shape that a screen can have.</summary>
    public List<LandscapeSettings> Settings { get; } = [.. ProductManagement.ScreenShapes.Select(LandscapeSettings.For)];

    /// <summary>One number for each column, which begins at a height of its own.</summary>
    public List<int> RandomSpace { get; private set; } = [0];
    public bool NewsAndTrendsLoaded { get; private set; }

    /// <summary>Says that a page is open in the browser.</summary>
    public SceneObject? WebViewInstance { get; private set; }

    public static SceneObject Make() => new TrendsAndNews().section;

    static SceneObject Grid(string name) => new(name, new StaggeredGrid());

    static SceneObject Section(string turkish, string english, SceneObject cards) =>
        Ui.Column("Section", 16, Ui.Label("Title", "", TextStyle.Title).Says(turkish, english), cards).Hidden();

    protected override void OnEnabled()
    {
        Translation.Changed += Follow;
        Object.World!.Interface.ShapeChanged += TakeSettings;
        TakeSettings();
        Follow();
    }

    protected override void OnDisabled()
    {
        Translation.Changed -= Follow;
        if (Object.World is { } world)
            world.Interface.ShapeChanged -= TakeSettings;
        loading = false;
    }

    /// <summary>Another language has other news, and what could not be fetched is tried again with the next visit.</summary>
    void Follow()
    {
        if (language == Texts.Language && (loading || NewsAndTrendsLoaded))
            return;
        if (language != Texts.Language)
            Clear();
        language = Texts.Language;
        StopRoutines();
        loading = false;
        Run(GetTrendsAndNews());
    }

    public IEnumerator GetTrendsAndNews()
    {
        // Who asks while they are on their way waits for the same ones.
        if (loading)
        {
            while (loading)
                yield return null;
            yield break;
        }
        if (Texts.Language is not ("TR" or "EN"))
        {
            waiting.Shown = false;
            yield break;
        }
        loading = true;
        waiting.Shown = trends.Children.Count + news.Children.Count == 0;
        var request = HttpRequest.Get(
            $"{(Site ?? LoginConfiguration.loginURL).TrimEnd('/')}/{Texts.Language.ToLowerInvariant()}?api=1&f=json"
        );
        yield return request;
        if (request.Failed)
            Log.Warning($"There are no news: {request.Error} ({request.Address})");
        else if (Read(request) is { } found)
            Show(found);
        (waiting.Shown, loading) = (false, false);
    }

    static WebJson? Read(HttpRequest request)
    {
        try
        {
            return RecordJson.ReadAnswer<WebJson>(request.Text);
        }
        catch (JsonException error)
        {
            Log.Warning($"The news cannot be read: {error.Message} ({request.Address})");
            return null;
        }
    }

    void Show(WebJson found)
    {
        Clear();
        var size = CurrentSettings.Fontsize;
        foreach (var trend in found.trends ?? [])
            trends.Children.Add(NewsCard.Make(trend, size, OpenURL));
        foreach (var item in found.news ?? [])
            news.Children.Add(NewsCard.Make(item, size, OpenURL));
        (trendSection.Shown, newsSection.Shown) = (trends.Children.Count > 0, news.Children.Count > 0);
        NewsAndTrendsLoaded = true;
    }

    void Clear()
    {
        foreach (var card in trends.Children.Concat(news.Children).ToArray())
            card.Destroy();
        trendSection.Shown = newsSection.Shown = NewsAndTrendsLoaded = false;
    }

    LandscapeSettings CurrentSettings
    {
        get
        {
            var size = Object.World!.WindowSize;
            var shape = ProductManagement.GetAspectRatio((int)size.X, (int)size.Y);
            return Settings.Find(settings => settings.AspectRatio == shape) ?? Settings[0];
        }
    }

    void TakeSettings()
    {
        var settings = CurrentSettings;
        if (RandomSpace.Count != settings.ColumnCount)
            NewRandomNumbers(settings);
        (section.Need<Column>().Spacing, section.Need<Column>().Padding) = (settings.ContentSpace, settings.Padding);
        foreach (var grid in (SceneObject[])[trends, news])
            (grid.Need<StaggeredGrid>().Settings, grid.Need<StaggeredGrid>().Offsets) = (settings, RandomSpace);
    }

    public void NewRandomNumbers(LandscapeSettings currentSetting) =>
        RandomSpace = [.. Enumerable.Range(0, currentSetting.ColumnCount).Select(_ => Random.Shared.Next(MAX_RANDOM_NUMBER))];

    public void OpenURL(string url)
    {
        CloseWebView();
        WebViewInstance = WebView.Open(Object.World!, url);
    }

    public void CloseWebView()
    {
        WebViewInstance?.Destroy();
        WebViewInstance = null;
    }
}

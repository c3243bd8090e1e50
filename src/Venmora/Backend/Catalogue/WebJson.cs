namespace Venmora.Backend.Catalogue;

/// <summary>The news feed.</summary>
public class WebJson
{
    public string? main_text { get; set; }
    public string? sub_text { get; set; }
    public List<Trend>? trends { get; set; }
    public List<News>? news { get; set; }

    public class Trend
    {
        public string? title { get; set; }
        public Image? image { get; set; }
        public string? link { get; set; }
        public string? color { get; set; }
    }

    public class News
    {
        public string? title { get; set; }
        public Image? image { get; set; }
        public string? link { get; set; }
        public string? date { get; set; }
        public string? day { get; set; }
        public string? month { get; set; }
    }

    public class Image
    {
        public int? id { get; set; }
        public string? url { get; set; }
        public string? originalUrl { get; set; }
    }
}

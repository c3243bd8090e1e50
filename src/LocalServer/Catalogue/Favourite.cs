using LocalServer.Storage;

namespace LocalServer.Catalogue;

class Favourite : IRecord
{
    public string UserId { get; set; } = "";
    public int ProductId { get; set; }

    object IRecord.Key => $"{UserId}/{ProductId}";
    object? IRecord.Owner => UserId;
}

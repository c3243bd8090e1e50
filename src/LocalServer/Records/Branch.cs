namespace LocalServer.Records;

sealed record Branch(int Id, string Name, string Address, string Phone)
{
    public static readonly Branch[] All =
    [
        new(1, "Nişantaşı", "Nar Çiçeği Sok. 12, Nişantaşı, İstanbul", "0212 000 18 40"),
        new(2, "Karşıyaka", "Yalı Boyu 7, Karşıyaka, İzmir", "0232 000 26 15"),
        new(3, "Çayyolu", "Söğüt Cad. 31, Çayyolu, Ankara", "0312 000 44 09"),
    ];
}

using LocalServer.Http;

namespace LocalServer.Common;

/// <summary>Countries, cities and counties. Cities here go by their plate numbers; of other countries only the capital is known.</summary>
static class Places
{
    const int Home = 1;
    const int FirstCapital = 1000;
    const int CountiesPerCity = 100;

    record Country(string Name, string Code, string Capital);

    record City(string Name, string[] Counties);

    record Atlas(Country[] Countries, City[] Cities);

    static readonly Lazy<Atlas> atlas = new(() => Json.Read<Atlas>(Resources.Text("places.json")));

    public static void Map(Api api)
    {
        // The catalogue asks with a slash at the end, and offers none of the first three: they stand there once more.
        api.GetOpen("/api/common/Countries", call => call.Path.EndsWith('/') ? Countries().Take(3).Concat(Countries()) : Countries());
        api.GetOpen("/api/common/Cities/{country}", call => CitiesOf(call.Number("country")));
        api.GetOpen("/api/common/Counties/{city}", call => CountiesOf(call.Number("city")));
    }

    static IEnumerable<object> Countries() =>
        atlas.Value.Countries.Select(
            (country, index) =>
                new
                {
                    Id = index + 1,
                    country.Name,
                    TwoLetterIsoCode = country.Code,
                    Published = true,
                    DisplayOrder = index + 1,
                }
        );

    static object CitiesOf(int country)
    {
        if (country == Home)
            return atlas.Value.Cities.Select(
                (city, index) =>
                    new
                    {
                        Id = index + 1,
                        CountryId = Home,
                        city.Name,
                    }
            );
        return atlas.Value.Countries.ElementAtOrDefault(country - 1) is { } abroad
            ? new[]
            {
                new
                {
                    Id = FirstCapital + country,
                    CountryId = country,
                    Name = abroad.Capital,
                },
            }
            : Array.Empty<object>();
    }

    static object CountiesOf(int city) =>
        (atlas.Value.Cities.ElementAtOrDefault(city - 1)?.Counties ?? ["-"]).Select(
            (county, index) =>
                new
                {
                    Id = city * CountiesPerCity + index,
                    CityId = city,
                    Name = county,
                }
        );
}

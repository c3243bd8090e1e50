/*
 * Checks small rules around people and their work: who may see prices, the Turkish labels of
 * employee types, the addresses of pictures and the order of tasks.
 */
using Venmora.Backend;

namespace Venmora.Tests.Backend;

public class PeopleTests
{
    [Fact]
    public void Staff_see_prices_by_office_or_by_store()
    {
        Assert.True(new EmployeeDTO { EmployeeType = EmployeeType.HeadOfficeEmployee }.IsPricesVisible);

        var store = new StoreDTO();
        var clerk = new StoreEmployeeDTO { EmployeeType = EmployeeType.StoreClerk, Store = store };
        Assert.False(clerk.IsPricesVisible);
        store.IsPricesVisible = true;
        // The first answer sticks: this clerk was asked before the store changed and still says
        // no, while a clerk made afterwards sees the new setting.
        Assert.False(clerk.IsPricesVisible);
        Assert.True(new StoreEmployeeDTO { EmployeeType = EmployeeType.StoreClerk, Store = store }.IsPricesVisible);
    }

    [Fact]
    public void Employee_types_have_turkish_labels()
    {
        Assert.Equal("Ölçücü", LocalizedTrStrings.ToLocalString(FieldEmployeeType.Measurer));
        // A value without a label gets a general text instead of an exception.
        Assert.Equal("Tanımlanamadı", LocalizedTrStrings.ToLocalString((EmployeeType)3));
    }

    /// <summary>
    /// Has nothing but the property, since the address methods are extensions of the interface.
    /// </summary>
    sealed class Portrait : IImageUrl
    {
        public string? ImageUrl { get; set; }
    }

    /// <summary>
    /// Without a name, both addresses lead to placeholder pictures in another folder.
    /// </summary>
    [Theory]
    [InlineData("ev.jpg", "/ProjectFiles/Thumbs/ev.jpg", "/ProjectFiles/Images/ev.jpg")]
    [InlineData(null, "/images/img-not-found-thumb.jpg", "/images/img-not-found.jpg")]
    public void Pictures_have_a_small_and_a_full_address(string? name, string small, string full)
    {
        var portrait = new Portrait { ImageUrl = name };
        Assert.Equal((small, full), (portrait.GetThumbUrl(), portrait.GetImageFullUrl()));
    }

    [Fact]
    public void Tasks_are_listed_by_time_with_undated_ones_first()
    {
        using var turkish = new Culture("tr-TR");
        List<Venmora.Backend.Tasks.Task> tasks =
        [
            new() { Title = "March", DueDate = new DateTime(2024, 3, 2) },
            new() { Title = "undated" },
            new() { Title = "January", DueDate = new DateTime(2024, 1, 15) },
        ];
        // Sorts by the task's own comparison, in which a missing due date comes before any date.
        tasks.Sort();
        Assert.Equal(["undated", "January", "March"], tasks.Select(task => task.Title));
    }
}

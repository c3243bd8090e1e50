using Venmora.Backend;
using Venmora.Backend.Tasks;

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
        Assert.False(clerk.IsPricesVisible);
        Assert.True(new StoreEmployeeDTO { EmployeeType = EmployeeType.StoreClerk, Store = store }.IsPricesVisible);
    }

    [Fact]
    public void Employee_types_have_turkish_labels()
    {
        Assert.Equal("Ölçücü", LocalizedTrStrings.ToLocalString(FieldEmployeeType.Measurer));
        Assert.Equal("Tanımlanamadı", LocalizedTrStrings.ToLocalString((EmployeeType)3));
    }

    [Fact]
    public void Tasks_are_listed_by_time_with_undated_ones_first()
    {
        using var turkish = new Culture("tr-TR");
        List<Venmora.Backend.Tasks.Task> tasks =
        [
            new() { Title = "March", DueDate = new DateTime(2024, 3, 2) },
            new() { Title = "undated" },
            new() { Title = "January", DueDate = new DateTime(2024, 1, 15) }
        ];
        tasks.Sort();
        Assert.Equal(["undated", "January", "March"], tasks.Select(task => task.Title));
    }
}

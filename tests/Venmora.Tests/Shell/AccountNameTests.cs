/*
 * Checks how typed phone numbers, e-mail addresses and staff names become account names, and what
 * of them is shown.
 */
using Venmora.Shell;

namespace Venmora.Tests.Shell;

public sealed class AccountNameTests
{
    [Theory]
    [InlineData("0532 000 14 27", "05320001427")]
    [InlineData("+90 (532) 000-14-27", "05320001427")]
    [InlineData(" mert@venmora.example ", "mert@venmora.example")]
    public void Nobody_sees_the_address_that_stands_for_a_phone_number(string typed, string shown)
    {
        var name = AccountName.Of(typed);
        Assert.Contains('@', name);
        Assert.Equal(shown, AccountName.Shown(name));
        // The shown form leads back to the same name by either method, so it can be typed in
        // again.
        Assert.Equal((name, name), (AccountName.Of(shown), AccountName.OfAny(shown)));
    }

    [Theory]
    [InlineData("elif.karaca")]
    [InlineData("10427")]
    public void Staff_may_have_any_other_name(string typed) => Assert.Equal(typed, AccountName.OfAny(typed));
}

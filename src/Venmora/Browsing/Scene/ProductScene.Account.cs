using System.Collections;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <remarks>The visitor's account, and the customers for whom he keeps favourites.</remarks>
public sealed partial class ProductScene
{
    public void OpenRestrictionPanel() => Main.OpenRestrictionPanel();
    public void CloseRestrictionPanel() => Main.CloseRestrictionPanel();
    public void LoginRestriction() => ProjectManagement.projectInstance!.ProductInfoSceneLoginRestriction("Login");
    public void RegisterRestriction() => ProjectManagement.projectInstance!.ProductInfoSceneLoginRestriction("Register");
    public void LoginControl() => Main.LoginControl();
    public void OpenLogoutPanel() => Main.OpenLogoutPanel();
    public void CloseLogoutPanel() => Main.CloseLogoutPanel();
    public void BackToLogin() => Main.BackToLogin();

    public void CloseCreateUserPanel() => CustomerForm.CloseCreateUserPanel();
    public void CleanUserForm() => CustomerForm.CleanUserForm();
    public void CreateCustomer() => CustomerForm.CreateCustomer();
    public IEnumerator GetCityList() => CustomerForm.City.Load();
    public IEnumerator GetCountryList() => CustomerForm.Country.Load();
    public IEnumerator GetCustomerTypeList() => CustomerForm.WorkGroup.Load();

    public static IEnumerator CheckCustomer(string email) => CustomerAccounts.CheckCustomer(email);

    public static IEnumerator ForgetPassword(string email)
    {
        yield return CustomerAccounts.ForgetPassword(email);
    }

    public static IEnumerator SendSMS(string PhoneNumber)
    {
        yield return CustomerAccounts.SendSMS(PhoneNumber);
    }
}

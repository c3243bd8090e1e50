/*
 * Turns an employee type into the Turkish label shown for it. One switch over EmployeeType holds
 * the whole mapping, and the overloads for the narrower enums cast their value and pass it on to
 * that switch.
 */
namespace Venmora.Backend;

/// <summary>Turkish labels of the employee types.</summary>
public static class LocalizedTrStrings
{
    public const string Admin = "Admin";
    public const string FieldLeader = "Saha Planlama";
    public const string HeadOfficeEmployee = "Merkez Şube Çalışanı";
    public const string CallCenter = "Çağrı Merkezi";
    public const string StoreSupervisor = "Mağaza Yöneticisi";
    public const string StoreClerk = "Mağaza Çalışanı";
    public const string Fitter = "Montajcı";
    public const string Measurer = "Ölçücü";
    public const string Unidentfied = "Tanımlanamadı";

    /// <summary>
    /// A value without a case, such as an unset 0, gets the fallback label instead of an exception.
    /// </summary>
    public static string ToLocalString(EmployeeType type) =>
        type switch
        {
            EmployeeType.Admin => Admin,
            EmployeeType.FieldLeader => FieldLeader,
            EmployeeType.HeadOfficeEmployee => HeadOfficeEmployee,
            EmployeeType.CallCenter => CallCenter,
            EmployeeType.StoreSupervisor => StoreSupervisor,
            EmployeeType.StoreClerk => StoreClerk,
            EmployeeType.Fitter => Fitter,
            EmployeeType.Measurer => Measurer,
            _ => Unidentfied,
        };

    /// <summary>
    /// The cast is sound because both enums share their numbers: StoreClerk is 102 in each and
    /// gives "Mağaza Çalışanı".
    /// </summary>
    public static string ToLocalString(StoreEmployeeType type) => ToLocalString((EmployeeType)type);

    public static string ToLocalString(FieldEmployeeType type) => ToLocalString((EmployeeType)type);
}

/*
 * Numbers the kinds of staff, and repeats subsets of them as narrower enums whose members take
 * their values from EmployeeType, so a cast between them keeps the meaning.
 */
namespace Venmora.Backend;

public enum EmployeeType
{
    Admin = 1,
    /// <summary>
    /// Field staff despite its low number, so groups cannot be told by range.
    /// </summary>
    FieldLeader = 2,
    HeadOfficeEmployee = 10,
    CallCenter = 11,
    StoreSupervisor = 101,
    StoreClerk = 102,
    Fitter = 201,
    Measurer = 202,
}

public enum HeadOfficeEmployeeType
{
    Admin = EmployeeType.Admin,
    HeadOfficeEmployee = EmployeeType.HeadOfficeEmployee,
    CallCenter = EmployeeType.CallCenter,
}

public enum StoreEmployeeType
{
    StoreSupervisor = EmployeeType.StoreSupervisor,
    StoreClerk = EmployeeType.StoreClerk,
}

public enum FieldEmployeeType
{
    FieldLeader = EmployeeType.FieldLeader,
    Fitter = EmployeeType.Fitter,
    Measurer = EmployeeType.Measurer,
}

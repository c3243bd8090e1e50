namespace Venmora.Backend.Tasks;

/// <summary>A row of the employee search.</summary>
public class EmployeeList
{
    public string? Id { get; set; }
    public string? Email { get; set; }
    public string? PhoneMobile { get; set; }
    public string? FullName { get; set; }
}

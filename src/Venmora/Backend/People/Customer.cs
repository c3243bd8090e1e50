/*
 * Holds a customer in two shapes, one with a text id and a language, the other with a whole-number
 * id and an optional ERP number. Both inherit their JSON writing from BaseDTO, and nothing here
 * converts between them.
 */
namespace Venmora.Backend;

/// <summary>A customer of the sales backend.</summary>
public class Customer : BaseDTO
{
    public string? Id { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public bool Corporate { get; set; }
    public string? CustomerCode { get; set; }
    public string? Email { get; set; }
    public string? Phone { get; set; }
    public string? PhoneMobile { get; set; }
    public string? Notes { get; set; }
    public string? Lang { get; set; }
}

/// <summary>A customer as the ERP system numbers it.</summary>
public class CustomerDTO : BaseDTO
{
    public int Id { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public bool Corporate { get; set; }
    public int? ErpCustomerId { get; set; }
    public string? CustomerCode { get; set; }
    public string? Email { get; set; }
    public string? Phone { get; set; }
    public string? PhoneMobile { get; set; }
    public string? Notes { get; set; }
    /// <summary>
    /// Joined anew at each read. The space stays when a part is null, so a lone last name "Kaya"
    /// gives " Kaya".
    /// </summary>
    public string FullName => FirstName + " " + LastName;
}

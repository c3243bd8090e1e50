/*
 * Gives the bodies of separate requests: a picture for a room, a project with its customer, a copy
 * of a room, and an account's mail address. They share no state, and each derives from BaseDTO.
 */
namespace Venmora.Backend;

/// <summary>Adds a picture to a project's room.</summary>
public class AddProjectImageViewModel : BaseDTO
{
    public int ProjectId { get; set; }
    public int CustomerRoomId { get; set; }
    public string? Title { get; set; }
    public string? Notes { get; set; }
}

/// <summary>Makes a project and its customer in one step.</summary>
public class AddQuickProject : BaseDTO
{
    public string? CustomerName { get; set; }
    public string? CustomerPhone { get; set; }
    public string? CustomerMail { get; set; }
    public string? ProjectName { get; set; }
    public string? Address { get; set; }
}

public class CopyRoomViewModel : BaseDTO
{
    public int ProjectId { get; set; }
    public int RoomId { get; set; }
    /// <summary>
    /// Lower case, unlike its neighbours; a serializer that takes keys from property names writes
    /// it so, and renaming it would change the JSON.
    /// </summary>
    public string? description { get; set; }
}

public class ForgotPasswordDTO : BaseDTO
{
    public string? Email { get; set; }
}

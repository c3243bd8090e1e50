namespace Venmora.Backend;

/// <summary>A room sent without its walls.</summary>
public class ProjectRoomVM : CustomerRoomDTO
{
    public override string ToJSON()
    {
        CustomerRoomWalls = [];
        return base.ToJSON();
    }
}

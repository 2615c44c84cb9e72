namespace RV58.Server.Shared;

/// <summary>Equipment or an orb. It grows by using up others of its kind.</summary>
public interface IPiece
{
    string? UUID { get; }
    string BeanID { get; }
    int Star { get; }
    int Level { get; set; }
    int Exp { get; set; }
}

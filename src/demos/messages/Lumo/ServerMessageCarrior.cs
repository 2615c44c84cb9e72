namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>A message on its way out of the room.</summary>
public sealed class ServerMessageCarrior
{
    /// <summary>Null for all.</summary>
    public string? sendto;
    public string? except;
    public GameMessage? message;
}

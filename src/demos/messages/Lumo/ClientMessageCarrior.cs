namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>A message on its way into the room.</summary>
public sealed class ClientMessageCarrior
{
    public string? id;
    public GameMessage? message;
}

namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>A player who walks at random, one step whenever he is told.</summary>
public abstract class LumoNPCClientAbstract(string id) : LumoClientAbstract(id)
{
    private readonly RandomMoveHelper helper = new();

    public void Next() => helper.Next(MoveTo);
}

using KXFrameWork.Demo.Lumo.SharedData;

namespace SelfTests.Lumo;

/// <summary>What a player can call in the room.</summary>
internal sealed class LumoPlayer(LumoRoom room)
{
    /// <summary>Null until he says his name.</summary>
    public GamePlayer? State { get; set; }

    public long LastShot { get; set; }

    /// <param name="name">The room knows him without it.</param>
    [KXSMethod] public void MoveAndFire_MT(string name, float dx, float dy) => room.Move(this, dx, dy);
}

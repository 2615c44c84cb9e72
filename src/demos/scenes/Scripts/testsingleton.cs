using K7Engine;

namespace UI;

#pragma warning disable CS8981 // It has had this name for too long.
public sealed class testsingleton : TSingleton<testsingleton>
{
    private int teseInt;

    public void Test() => EngineConsole.Error(++teseInt + "sdf");
}

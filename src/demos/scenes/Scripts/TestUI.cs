using K7Engine;

namespace UI;

/// <summary>Counts its calls in an object of which there is one.</summary>
public sealed class TestUI : Engine.Component
{
    public SceneObject testObj = null!;

    public void Test()
    {
        this.TestDebug();
        testsingleton.Instance.Test();
    }
}

#pragma warning disable CS8981 // They have had these names for too long.
public static class testuicontroller
{
    public static void TestDebug(this TestUI ui)
    {
        EngineConsole.Info(ui.testObj.Name);
        EngineConsole.Info("testdebug");
    }
}

public sealed class testsingleton : TSingleton<testsingleton>
{
    private int teseInt;

    public void Test() => EngineConsole.Error(++teseInt + "sdf");
}

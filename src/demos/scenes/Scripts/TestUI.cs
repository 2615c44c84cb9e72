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

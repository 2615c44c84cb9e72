namespace KXFrameWork.Demo.Scripts;

/// <summary>The list of demos.</summary>
public sealed class BuildinDemoScript : Engine.Component
{
    public void GotoStartLumo() => World.Scenes.Load("Assets/Corvane2021/Corvane.Lumo/StartLumo");
}

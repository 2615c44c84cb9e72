using KXFrameWork.Demo.Lumo.Client;

namespace KXFrameWork.Demo.Scripts;

/// <summary>The list of demos.</summary>
public sealed class BuildinDemoScript : Engine.Component
{
    public const string Scene = "Assets/Corvane2021/Corvane.AC/BuildSourceScene/KXBuildInDemo";

    public void GotoStartLumo() => World.Scenes.Load(StartLumoBehaviour.StartScene);
}

namespace KXFrameWork.Interface.IOC;

public interface IKnowMainMenuScene
{
    /// <summary>The scene whose appearance means that the game is there.</summary>
    string? MainMenuSceneName { get; }
}

namespace Corvane.ResourceManager;

public interface IAssetManagerHasRootFolder
{
    string RootFolder { get; }
}

namespace Corvane.ResourceManager;

/// <summary>The folders of the demos, which are packed like those of the game.</summary>
public static class DefaultABDictFiller
{
    public static void Do(IDictionary<string, string> folders)
    {
        folders.Add("demo_hotpatch_a", "Assets/Corvane2021/HotPatchDemo/A");
        folders.Add("demo_hotpatch_b", "Assets/Corvane2021/HotPatchDemo/B");
        folders.Add("demo_scene", "Assets/Corvane2021/Corvane.AC/BuildSourceScene");
        folders.Add("demo_prefabs", "Assets/Prefabs/Demo");
        folders.Add("demo_images", "Assets/Textures/Demo");
        folders.Add("demo_lumo", "Assets/Corvane2021/Corvane.Lumo");
    }
}

using RV58.Server.Shared.RpgSystem;

namespace GameHost.Rules;

/// <summary>Leads a player from story to story, chapter to chapter and scene to scene.</summary>
internal static class StoryPath
{
    /// <summary>A player who is nowhere yet stands at the first scene of the first chapter.</summary>
    public static void BeginAnywhere(RpgRoot root)
    {
        if (root.CurrentScene is null && ConfigTable.GetAll<RpgChapterBean>().FirstOrDefault() is { id: { } first })
            Begin(root, first);
    }

    public static bool Begin(RpgRoot root, string chapterId)
    {
        if (ConfigTable.Get<RpgChapterBean>(chapterId) is not { } row)
            return false;
        var story = Child(root, row.story ?? "", story => story.Parent = root);
        var chapter = Child(story, chapterId, chapter => chapter.Parent = story);
        if (row.GetStartScene() is { } first)
            Enter(chapter, first.id!);
        return true;
    }

    public static bool Continue(RpgRoot root, string storyId)
    {
        if (!root.Children.TryGetValue(storyId, out var story) || story?.CurrentChapter is null)
            return false;
        root.CurrentChild = story;
        return true;
    }

    /// <summary>The player goes to a scene, and to its chapter if that is another.</summary>
    /// <param name="scene">Its id, or the file in which it is played, with or without the folder.</param>
    public static bool Enter(RpgRoot root, string scene)
    {
        // The game's own come first, so no mod's takes the name of one of their files.
        var row = ConfigTable.GetAll<RpgSceneBean>().FirstOrDefault(row => row.id == scene || row.assetPath == scene || Path.GetFileName(row.assetPath) == scene);
        if (row is null || root.CurrentChapter?.Key != row.chapter && !Begin(root, row.chapter ?? ""))
            return false;
        Enter(root.CurrentChapter!, row.id!);
        return true;
    }

    private static void Enter(RpgChapter chapter, string sceneId) => Child(chapter, sceneId, scene => scene.Parent = chapter);

    private static TChild Child<TParent, TChild>(BaseRpgSaveablePojo<TParent, TChild> parent, string key, Action<TChild> join)
        where TParent : Saveable where TChild : BaseRpgDomainPojo
    {
        if (!parent.Children.TryGetValue(key, out var child) || child is null)
        {
            child = parent.Domain.Create<TChild>();
            child.Key = key;
            join(child);
            parent.Children[key] = child;
        }
        parent.CurrentChild = child;
        return child!;
    }
}

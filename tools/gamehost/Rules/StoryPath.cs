/*
 * Moves a player's place in a tree of root, story, chapter and scene. Every step goes through
 * Child, which finds or creates the node and makes it its parent's current one, so the path is
 * always set from the top down.
 */
using RV58.Server.Shared.RpgSystem;

namespace GameHost.Rules;

/// <summary>Leads a player from story to story, chapter to chapter and scene to scene.</summary>
internal static class StoryPath
{
    public static bool Begin(RpgRoot root, string chapterId)
    {
        if (ConfigTable.Get<RpgChapterBean>(chapterId) is not { } row)
            return false;
        var story = Child(root, row.story ?? "", () => new RpgStory { Parent = root });
        var chapter = Child(story, chapterId, () => new RpgChapter { Parent = story });
        // A chapter without a start scene still counts as begun; only an unknown chapter gives
        // false.
        return row.GetStartScene() is not { } first || Enter(chapter, first.id!);
    }

    public static bool Continue(RpgRoot root, string storyId)
    {
        // Nothing is created here: a story must exist and have a current chapter to be continued.
        if (!root.Children.TryGetValue(storyId, out var story) || story?.CurrentChapter is null)
            return false;
        root.CurrentChild = story;
        return true;
    }

    /// <param name="scene">A scene's id, or the path of what it is played in.</param>
    public static bool Enter(RpgRoot root, string scene)
    {
        // The id is tried first, then the first scene with that path.
        var row = ConfigTable.Get<RpgSceneBean>(scene) ?? ConfigTable.GetAll<RpgSceneBean>().FirstOrDefault(other => other.assetPath == scene);
        return row is not null && root.CurrentChapter is { } chapter && Enter(chapter, row.id!);
    }

    private static bool Enter(RpgChapter chapter, string sceneId)
    {
        Child(chapter, sceneId, () => new RpgScene { Parent = chapter });
        return true;
    }

    private static TChild Child<TParent, TChild>(BaseRpgSaveablePojo<TParent, TChild> parent, string key, Func<TChild> create)
        where TParent : Saveable where TChild : BaseRpgDomainPojo
    {
        // A node that exists is reused with all it holds; a null entry counts as missing.
        if (!parent.Children.TryGetValue(key, out var child) || child is null)
        {
            child = create();
            child.Key = key;
            parent.Children[key] = child;
        }
        parent.CurrentChild = child;
        return child!;
    }
}

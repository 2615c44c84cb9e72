/*
 * Describes stories, chapters and scenes as config rows and links them by id. Children name their
 * parent, so the way down goes through lookups grouped by parent id, built on first use, while the
 * way up asks ConfigTable for the id that the child holds.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("rpg_story")]
public sealed class RpgStoryBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? displayName;
    [XmlAttribute] public string? desc;

    public override string PK => id!;
}

[XmlType("rpg_chapter")]
public sealed class RpgChapterBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? story;
    [XmlAttribute] public string? displayName;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public string? startScene;

    public override string PK => id!;
}

[XmlType("rpg_scene")]
public sealed class RpgSceneBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? chapter;
    [XmlAttribute] public string? displayName;
    [XmlAttribute] public string? assetPath;

    public override string PK => id!;
}

/// <summary>Stories have chapters, chapters have scenes.</summary>
public static class RpgBeanLogicExtends
{
    /// <summary>
    /// Shared by all stories; filled through the ref parameter of Of.
    /// </summary>
    private static ILookup<string, RpgChapterBean>? chapters;
    private static ILookup<string, RpgSceneBean>? scenes;

    /// <summary>Null when it has none.</summary>
    public static List<RpgChapterBean>? GetAllChapters(this RpgStoryBean story) => Of(ref chapters, story.id, chapter => chapter.story);

    /// <summary>Null when it has none.</summary>
    public static List<RpgSceneBean>? GetAllScenes(this RpgChapterBean chapter) => Of(ref scenes, chapter.id, scene => scene.chapter);

    public static RpgStoryBean? GetParent(this RpgChapterBean chapter) => ConfigTable.Get<RpgStoryBean>(chapter.story ?? "");

    public static RpgChapterBean? GetParent(this RpgSceneBean scene) => ConfigTable.Get<RpgChapterBean>(scene.chapter ?? "");

    /// <summary>
    /// Found by id alone: nothing here checks that the scene names this chapter as its own.
    /// </summary>
    public static RpgSceneBean? GetStartScene(this RpgChapterBean chapter) => ConfigTable.Get<RpgSceneBean>(chapter.startScene ?? "");

    private static List<T>? Of<T>(ref ILookup<string, T>? known, string? parent, Func<T, string?> parentOf) where T : BaseBean
    {
        // An empty lookup counts as not built and is made again at the next call, but one with
        // rows stays, so rows loaded later aren't seen. Rows without a parent are left out.
        if (known is not { Count: > 0 })
            known = ConfigTable.GetAll<T>().Where(row => parentOf(row) is not null).ToLookup(row => parentOf(row)!);
        // The list is new at each call, so callers may sort or trim it; the beans in it are
        // shared.
        return parent is not null && known.Contains(parent) ? [.. known[parent]] : null;
    }
}

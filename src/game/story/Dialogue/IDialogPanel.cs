namespace Scripts.GameMap;

/// <summary>What every dialogue panel is made of.</summary>
internal interface IDialogPanel
{
    /// <summary>All of it; hidden while nobody speaks.</summary>
    SceneObject dialogPanel { get; }

    /// <summary>The box for what people say.</summary>
    SceneObject normalDialogPanel { get; }

    /// <summary>The box of the narrator.</summary>
    SceneObject asidePanel { get; }

    Label dialogText { get; }
    Label asideDialogText { get; }
    Image characterImage { get; }
    Button[] selectButtons { get; }

    /// <summary>The line is written; the next click goes on.</summary>
    SceneObject Next { get; }

    /// <summary>What is out of sight while somebody speaks.</summary>
    SceneObject[] hideOtherUI { get; }
}

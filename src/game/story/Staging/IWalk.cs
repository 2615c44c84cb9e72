namespace Scripts.GameMap;

/// <summary>How authors let somebody walk to a marker.</summary>
internal interface IWalk
{
    /// <summary>Units a second.</summary>
    float speed { get; }

    /// <summary>His animation controller moves his legs, by its parameter "Speed"; otherwise <see cref="animationClip"/> does.</summary>
    bool useAnimatorControllerMove { get; }
    AnimationClip? animationClip { get; }
    float animationFadeTime { get; }

    /// <summary>The story goes on when he has arrived.</summary>
    bool waitUntilFinished { get; }

    /// <summary>He looks where he goes.</summary>
    bool rotateToMoveTag { get; }

    /// <summary>Whether the walker turns at the end the way that the marker looks.</summary>
    bool rotateToMoveTagDirection { get; }
    float rotateToMoveTagDuration { get; }
}

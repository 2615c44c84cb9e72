namespace QinglanValley;

/// <summary>
/// On a canvas: stays over something in the world, in its own size, whatever the camera does. Names, marks and moods of people:
/// <c>mark.Owner.GetOrAdd&lt;FloatsOver&gt;().Follow(person.Transform, height: 1.8f);</c>
/// </summary>
public sealed class FloatsOver : Component
{
    /// <summary>Nothing is seen there.</summary>
    private static readonly Vector3 aside = new(-100_000, 0, 0);

    /// <summary>Away from the point that it follows, in units of the canvas.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Over the target, in the world. Figures stand upright on the screen, so it counts along the camera's up.</summary>
    public float Height { get; set; }

    /// <summary>Whether the widget goes with what it follows.</summary>
    public bool EndsWithTarget { get; set; } = true;

    private Transform? target;
    private Vector3 place;

    public void Follow(Transform target, float height = 0)
    {
        (this.target, Height) = (target, height);
        Place();
    }

    /// <summary>Stays over a point that doesn't move.</summary>
    public void StayAt(Vector3 place)
    {
        (target, this.place) = (null, place);
        Place();
    }

    // What happens in this frame moves the target and the camera first.
    protected override void OnLateUpdate()
    {
        if (target is not null && target.Owner.IsGone())
        {
            target = null;
            if (EndsWithTarget)
                Owner.Destroy();
            return;
        }
        Place();
    }

    private void Place()
    {
        if (Camera.Main is not { } camera || Owner.GetAbove<Canvas>() is not { } canvas)
            return;
        if (target is not null)
            place = target.Position;
        var seen = camera.ToScreen(place + camera.Transform.Up * Height);
        Transform.Position = seen.z > 0 ? canvas.FromPixels(seen) + Offset : aside;
    }
}

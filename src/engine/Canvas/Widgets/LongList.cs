namespace Engine;

/// <summary>
/// The content of a <see cref="ScrollView"/>, however long: a row is made when the player is about to see it, and rests while it is
/// out of sight. Empty places stand for those that nobody saw yet, so this needs a <see cref="GridLayout"/>, which gives all one size.
/// </summary>
public sealed class LongList : Component
{
    /// <summary>How far rows may reach out of their places with shadows and signs.</summary>
    private const float Outside = 64;

    private readonly List<(RectTransform At, Func<Component>? Make)> rows = [];
    private readonly List<int> changing = [];
    private ScrollView? view;

    /// <summary>Shows these in place of all that the list held. Those in sight are there when this returns.</summary>
    /// <param name="make">Makes a row as the last child of the list, and shows how things stand by then.</param>
    public void Fill<T>(IEnumerable<T> items, Func<T, Component> make)
    {
        Owner.DestroyChildren();
        rows.Clear();
        foreach (var item in items)
        {
            var place = SceneObject.Detached("", rectangle: true);
            place.Active = false;
            place.Transform.SetParent(Transform, keepWorld: false);
            rows.Add((place.Rect, () => make(item)));
        }
        Begin();
    }

    /// <summary>Lets the children that the list holds now rest while they are out of sight.</summary>
    public void RestUnseen()
    {
        rows.Clear();
        foreach (var child in Transform.Children)
            rows.Add(((RectTransform)child, null));
        Begin();
    }

    private void Begin()
    {
        if (view is null)
        {
            Get<GridLayout>()!.KeepsPlaces = true;
            view = Owner.GetAbove<ScrollView>()!;
            view.Moved += ShowSeen;
        }
        ShowSeen();
    }

    private void ShowSeen()
    {
        // All places are read before the first row comes or goes: each has the list arranged anew.
        changing.Clear();
        var window = view!.Seen;
        for (var i = 0; i < rows.Count; i++)
        {
            var at = rows[i].At;
            if (!at.Owner.Destroyed && at.Owner.Active != IsNear(at, window))
                changing.Add(i);
        }
        foreach (var i in changing)
        {
            var (at, make) = rows[i];
            if (make is null)
                at.Owner.Active = !at.Owner.Active;
            else
                rows[i] = (Replace(at, make), null);
        }
    }

    private static RectTransform Replace(RectTransform place, Func<Component> make)
    {
        var row = make().Rect;
        row.SiblingIndex = place.SiblingIndex;
        place.Owner.DestroyNow();
        return row;
    }

    private static bool IsNear(RectTransform row, Rect window)
    {
        var (at, area) = ((Vector2)row.LocalPosition, row.Local);
        return new Rect(at.x + area.x - Outside, at.y + area.y - Outside, area.width + 2 * Outside, area.height + 2 * Outside).Touches(window);
    }
}

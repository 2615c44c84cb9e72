namespace QinglanValley;

/// <summary>Lists: as many widgets of one kind as there are things to show. Those that stand there already are used again.</summary>
public abstract partial class UIWindowBase
{
    /// <summary>Which run fills a list now; an earlier one that is still under way gives up.</summary>
    private readonly Dictionary<object, object> filling = [];

    /// <summary>
    /// Brings a list of widgets to a length: <c>AdjustIconNum(rows, mails.Count, m_Rows)</c>, then fill each row. They are copies of
    /// <paramref name="template"/>, or of the template that is called like their class.
    /// </summary>
    protected void AdjustIconNum<T>(List<T> list, int count, Transform parent, SceneObject? template = null) where T : UIWindowWidget, new()
    {
        filling.Remove(list);
        while (list.Count < count)
        {
            if (AddIcon(list, parent, template) is null)
                return;
        }
        RemoveUnuseItem(list, count);
    }

    /// <summary>Makes or removes widgets until there are so many. For long lists: only some a frame. <paramref name="update"/> fills each one with its index.</summary>
    protected async Task AsyncAdjustIconNum<T>(
        List<T> list, int count, Transform parent, int maxNumPerFrame = 5, Action<T, int>? update = null, SceneObject? template = null) where T : UIWindowWidget, new()
    {
        var run = filling[list] = new();
        for (var i = 0; i < count; i++)
        {
            if ((i < list.Count ? list[i] : AddIcon(list, parent, template)) is not { } item)
                break;
            update?.Invoke(item, i);
            if ((i + 1) % maxNumPerFrame != 0)
                continue;
            await Frame.Next();
            if (IsDestroyed || filling.GetValueOrDefault(list) != run)
                return;
        }
        filling.Remove(list);
        RemoveUnuseItem(list, count);
    }

    /// <summary>Takes away what is left over behind <paramref name="count"/> widgets.</summary>
    protected static void RemoveUnuseItem<T>(List<T> list, int count) where T : UIWindowWidget
    {
        for (var i = list.Count - 1; i >= count; i--)
            list[i].Destroy();
        if (list.Count > count)
            list.RemoveRange(count, list.Count - count);
    }

    private T? AddIcon<T>(List<T> list, Transform parent, SceneObject? template) where T : UIWindowWidget, new()
    {
        var item = template is null ? CreateWidgetByType<T>(parent) : CreateWidgetByTemplate<T>(template, parent);
        if (item is not null)
            list.Add(item);
        return item;
    }
}

namespace MLib.FlexBuffers;

public struct FlxMapEnum(FlxVector keys, FlxVector values)
{
    private FlxVectorEnum key = new(keys);
    private FlxVectorEnum value = new(values);

    public readonly KeyValuePair<string, FlxValue> Current => new(key.Current.AsString, value.Current);
    public bool MoveNext() => key.MoveNext() && value.MoveNext();
    public readonly FlxMapEnum GetEnumerator() => this;
}

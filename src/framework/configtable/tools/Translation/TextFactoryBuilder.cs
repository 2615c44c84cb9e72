namespace KXFrameWork.ConfigTable.Trans;

public static partial class TextFactoryBuilder
{
    /// <summary>Reads from the reg files which texts of the rows are for people. Of two about the same type, the newer one counts.</summary>
    public static TextFactory DoWork(
        CTContext ctc, IEnumerable<string> regFiles, Func<List<KeyValuePair<string, ITextFinder>>> getTextFinders, Action<string, float>? onProgress)
    {
        var factory = new TextFactoryImpl();
        factory.Init(ctc, regFiles, [.. getTextFinders(), new("Default", new DefaultTextFinder())], onProgress);
        return factory;
    }
}

namespace Velorn.Game.Foundation;

/// <summary>The fixed parts of JSON.</summary>
public sealed class JSONConstants : Component
{
    public const string kNull = "null";
    public const string kBoolTrue = "true";
    public const string kBoolFalse = "false";
    public const string kWhiteSpaceLiterals = " \n\t\r";
    public const string kNumericLiterals = "0123456789+-.eE";
}

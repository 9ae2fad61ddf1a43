namespace Borvane.Engine;

/// <summary>
/// A picture of a model, cut out with a dark outline. The window renders it when it is first shown. The models in it belong to no
/// scene.
/// </summary>
public sealed class ModelPicture : ScreenPicture
{
    private readonly List<ModelView> figures = [];

    /// <summary>
    /// Shows all models of the object and of those below it. It may be turned and posed before this call, but not after it.
    /// </summary>
    public ModelPicture(SceneObject subject) => subject.CollectInChildren(figures);

    public List<ModelView> Figures => figures;

    /// <summary>The point that is in the middle of the picture.</summary>
    public Vector3 Middle { get; init; }

    /// <summary>Metres from its lower to its upper edge.</summary>
    public float Height { get; init; } = 1.3f;

    /// <summary>Degrees by which the camera looks down.</summary>
    public float Pitch { get; init; }

    /// <summary>The height in pixels at which it is rendered: enough for where it is shown large.</summary>
    public int Pixels { get; init; } = 256;
}

namespace Borvane.Engine;

/// <summary>
/// A picture of a model, cut out with a dark rim. The window takes it when it is first shown; what stands before the camera is
/// in no scene.
/// </summary>
public sealed class ModelPicture : ScreenPicture
{
    private readonly List<ModelView> figures = [];

    /// <summary>Takes whatever models the object and those below it show. It may be turned and posed before, not after.</summary>
    public ModelPicture(SceneObject subject) => subject.CollectInChildren(figures);

    public List<ModelView> Figures => figures;

    /// <summary>What is in the middle of the picture.</summary>
    public Vector3 Middle { get; init; }

    /// <summary>Metres from its lower to its upper edge.</summary>
    public float Height { get; init; } = 1.3f;

    /// <summary>Degrees by which the camera looks down.</summary>
    public float Pitch { get; init; }

    /// <summary>Of its height, where it is shown large.</summary>
    public int Pixels { get; init; } = 256;
}

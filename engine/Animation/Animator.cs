namespace Borvane.Engine;

/// <summary>A state of a layer, as game code reads it.</summary>
/// <param name="Hash">The hash of its name; 0 without a state.</param>
/// <param name="Length">In seconds, at normal speed.</param>
/// <param name="Time">In lengths of the state: 2.5 is the middle of the third loop.</param>
public readonly record struct AnimatorStateInfo(int Hash, float Length, float Time);

/// <summary>
/// Plays the states of a controller and poses the model of its object, if there is one. It starts from the beginning each time it
/// is enabled.
/// </summary>
public sealed class Animator : Component
{
    private AnimatorValue[] values = [];
    private LayerPlayer[] layers = [];
    private AnimatorController? controller;
    private IDisposable? playing;

    /// <summary>A new controller of the same machine continues where the last one was; any other starts from the beginning.</summary>
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            var isSameMachine = controller?.Machine == value?.Machine;
            controller = value;
            Version++;
            if (!isSameMachine)
                Restart();
        }
    }

    /// <summary>The model that it poses: the one on its object or below it, unless another is set.</summary>
    public ModelView? View { get; set; }

    /// <summary>Adjusts each pose after all layers: to turn the legs into the walking direction, or to flinch.</summary>
    public Action<Span<BonePose>>? Posing { get; set; }

    public int LayerCount => layers.Length;

    /// <summary>Increases with every change of a parameter, so that observers need not compare them all.</summary>
    public int Version { get; private set; }

    /// <summary>The hash that identifies a state or parameter. Compute it once, not each frame.</summary>
    public static int HashOf(string name) => (int)StableHash.Of(name);

    public float GetFloat(int parameter) => Get(parameter).AsFloat;

    public int GetInt(int parameter) => Get(parameter).Bits;

    /// <summary>A bool, or whether a trigger is set.</summary>
    public bool GetBool(int parameter) => Get(parameter).AsBool;

    public void SetFloat(int parameter, float value) => Set(parameter, value);

    public void SetInt(int parameter, int value) => Set(parameter, value);

    public void SetBool(int parameter, bool value) => Set(parameter, value);

    public void SetTrigger(int parameter) => Set(parameter, true);

    public void ResetTrigger(int parameter) => Set(parameter, false);

    /// <summary>A parameter by its index in the machine, for code that copies or sends all of them.</summary>
    public AnimatorValue GetAt(int place) => values[place];

    /// <inheritdoc cref="GetAt"/>
    public void SetAt(int place, AnimatorValue value)
    {
        if (values[place] == value)
            return;

        values[place] = value;
        Version++;
    }

    public AnimatorStateInfo GetState(int layer) => Tell(layers[layer].State, layers[layer].Time);

    /// <summary>The state to which the current transition leads; an empty one outside of a transition.</summary>
    public AnimatorStateInfo GetNextState(int layer) =>
        layers[layer].Next is { } next ? Tell(next, layers[layer].NextTime) : default;

    public bool IsInTransition(int layer) => layers[layer].Next is not null;

    /// <summary>The duration of the current transition in seconds, and its progress from 0 to 1.</summary>
    public (float Duration, float Progress) GetTransition(int layer) =>
        layers[layer].Next is null ? default : (layers[layer].Duration, layers[layer].Progress);

    /// <summary>Switches to a state at once. The time is counted in lengths of that state.</summary>
    public void Play(int state, int layer = 0, float time = 0)
    {
        if (Find(state, layer) is { } found)
            layers[layer].Play(found, time);
    }

    /// <summary>Blends into a state. The duration is counted in lengths of that state.</summary>
    /// <param name="progress">The part of the transition that is skipped, from 0 to 1.</param>
    public void CrossFade(int state, float duration, int layer = 0, float time = 0, float progress = 0)
    {
        if (Find(state, layer) is not { } found)
            return;

        var seconds = duration * found.LengthOf(controller!, values);
        layers[layer].Fade(found, seconds, time, progress * seconds);
    }

    /// <summary>Advances the animation. With 0 seconds it applies changed parameters at once.</summary>
    public void Advance(float seconds)
    {
        if (controller is null)
            return;

        // Triggers are reset after all layers have read them, so that one shot can move the arms and the legs.
        var used = 0ul;
        foreach (var layer in layers)
            layer.Advance(seconds, controller, values, Version, ref used);

        for (var place = 0; used != 0; place++, used >>= 1)
        {
            if ((used & 1) != 0)
                SetAt(place, false);
        }

        if (View is { Model.Skeleton: { } skeleton })
            Pose(View, skeleton.Bones.Length);
    }

    protected override void Enabled()
    {
        View ??= Object.GetInChildren<ModelView>();
        playing = World.Animations.Add(Advance, this);
    }

    /// <summary>Restarts here and not when it is enabled, because earlier components may have chosen a state by then.</summary>
    protected override void Disabled()
    {
        playing?.Dispose();
        Restart();
    }

    private void Restart()
    {
        values = controller is null ? [] : [.. controller.Machine.Parameters.Select(parameter => parameter.Initial)];
        layers = controller is null ? [] : [.. controller.Machine.Layers.Select(layer => new LayerPlayer(layer))];
        Version++;
    }

    private void Pose(ModelView view, int bones)
    {
        Span<BonePose> pose = stackalloc BonePose[bones];
        Span<BonePose> own = stackalloc BonePose[bones];
        Span<BonePose> other = stackalloc BonePose[bones];
        Span<BonePose> spare = stackalloc BonePose[bones];
        pose.Fill(BonePose.Rest);
        foreach (var layer in layers)
        {
            var weight = layer.Pose(controller!, values, own, other, spare);
            if (weight <= 0)
                continue;

            view.Model.Skeleton!.Keep(own, pose, layer.Layer.Bones);
            BonePose.Blend(pose, own, weight, layer.Layer.Bones);
        }

        Posing?.Invoke(pose);
        view.Pose(pose);
    }

    private AnimatorStateInfo Tell(AnimatorState state, float time) => new(state.Hash, state.LengthOf(controller!, values), time);

    private AnimatorState? Find(int state, int layer)
    {
        if (controller is null)
            return null;

        return layers[layer].Layer.Find(state)
            ?? throw new ArgumentException($"Layer '{layers[layer].Layer.Name}' of '{controller}' has no state with the hash {state}.", nameof(state));
    }

    private AnimatorValue Get(int parameter) => controller is null ? default : values[PlaceOf(parameter)];

    private void Set(int parameter, AnimatorValue value)
    {
        if (controller is not null)
            SetAt(PlaceOf(parameter), value);
    }

    private int PlaceOf(int parameter) => controller!.Machine.Find(parameter) is >= 0 and var place
        ? place
        : throw new ArgumentException($"'{controller}' has no parameter with the hash {parameter}.", nameof(parameter));
}

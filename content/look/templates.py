"""Writes templates as people do: what is short stands on one line."""
import json
import os

RESOURCES = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../resources")
WIDTH = 150


def text_of(value, indent=0, used=0):
    """JSON in as few lines as fit; `used` is what stands before it on its line."""
    short = json.dumps(value, ensure_ascii=False)
    if isinstance(value, dict) and value:
        short = "{ " + ", ".join(f"{json.dumps(key)}: {text_of(one, -1)}" for key, one in value.items()) + " }"
    elif isinstance(value, list) and value:
        short = "[" + ", ".join(text_of(one, -1) for one in value) + "]"
    if indent < 0 or indent + used + len(short) <= WIDTH or not isinstance(value, (dict, list)):
        return short
    inner, more = " " * (indent + 2), indent + 2
    if isinstance(value, list):
        return "[\n" + ",\n".join(inner + text_of(one, more) for one in value) + "\n" + " " * indent + "]"
    # Plain values share lines; what has parts begins its own.
    lines, line = [], ""
    for key, one in value.items():
        part = f"{json.dumps(key)}: {text_of(one, more, len(key) + 4)}"
        if "\n" in part or len(inner + line + part) + 2 > WIDTH:
            lines += [line] * bool(line) + [part] * ("\n" in part)
            line = "" if "\n" in part else part
        else:
            line += ", " * bool(line) + part
    return "{\n" + ",\n".join(inner + line for line in lines + [line] * bool(line)) + "\n" + " " * indent + "}"


def write(path, value, comment=None, kind="template"):
    """A resource file, named as the game does. It stays untouched when nothing changes."""
    file = f"{RESOURCES}/{path}.{kind}"
    text = (f"// {comment}\n" if comment else "") + text_of(value) + "\n"
    os.makedirs(os.path.dirname(file), exist_ok=True)
    if not os.path.exists(file) or open(file).read() != text:
        with open(file, "w") as out:
            out.write(text)

import { NgtscProgram } from '@angular/compiler-cli';
import { relative } from 'node:path';
import ts from 'typescript';

/**
 * The platform offers more than this app uses. Such names stand last in their class or file, below this line, together
 * with what they alone need, so that a reader can tell what is alive.
 *
 * Used is what the start of the app reaches, through code and templates; tests don't count. Left out are the fields of
 * models and interfaces, which mirror what the backend sends, and the keys of objects and enums. Two things can't be
 * seen: a call through `any`, and a class that fits an interface without naming it (add `implements`).
 */
const line = "// The platform's interface: nothing in this app uses what follows.";

/** Called by Angular, Ionic or the language, without an interface that the class must name. */
const hooks = /^(ng[A-Z]|ionView|toString$|toJSON$|\[)/;

/** A top-level declaration, or a member of a class or an interface. */
type Name = ts.Declaration;

export function checkUnused(): string[] {
  const program = readProgram();
  const { used, passed } = new UsedNames(program);
  const files = listFiles(program);
  const hasTemplates = files.some((file) => isTranslated(file) && file.statements.some(isTemplate));
  if (!hasTemplates || !passed.length) {
    return [
      'Angular has changed the private names that tools/check-unused.ts reads: `isTranslated` and below.',
    ];
  }

  function checkPlaces(path: string, nodes: readonly ts.Node[]): string[] {
    const commentsOf = (node: ts.Node) => node.getFullText().slice(0, node.getLeadingTriviaWidth());
    const firstBelow = nodes.findIndex((node) => commentsOf(node).includes(line));
    return nodes.flatMap((node, i) => {
      const isBelow = firstBelow >= 0 && i >= firstBelow;
      return namesIn(node).flatMap((name) => {
        const label = path + textOf(name);
        if (used.has(name) && isBelow) return `${label} is used. Move it above "${line}"`;
        if (!used.has(name) && !isBelow) return `${label} is unused. Delete it, or move it below "${line}"`;
        return ts.isClassDeclaration(name) && !isBelow ? checkPlaces(`${label}.`, name.members) : [];
      });
    });
  }

  const written = files.filter((file) => !isTranslated(file));
  const misplaced = written.flatMap((file) =>
    checkPlaces(`${relative('.', file.fileName)}: `, file.statements),
  );
  const unread = passed
    .filter(([input, component]) => used.has(component) && !used.has(input))
    .map(([input, component]) => `${textOf(component)} passes "${textOf(input)}", which nothing reads.`);
  return [...misplaced, ...unread];
}

/** The app with its templates, which Angular translates into functions in order to check their types. */
function readProgram(): ts.Program {
  const host = { ...ts.sys, onUnRecoverableConfigFileDiagnostic: () => {} };
  const { options, fileNames } = ts.getParsedCommandLineOfConfigFile('tsconfig.app.json', {}, host)!;
  const strict = { strictTemplates: true, strictInputAccessModifiers: true, typeCheckHostBindings: true };
  const program = new NgtscProgram(fileNames, { ...options, ...strict }, ts.createCompilerHost(options));
  program.getNgSemanticDiagnostics();
  return program.compiler.getCurrentProgram();
}

class UsedNames {
  readonly used = new Set<Name>();
  /** Inputs, each with a component whose template passes it. */
  readonly passed: [input: Name, component: Name][] = [];
  private readonly uses = new Map<Name | undefined, Set<Name>>();
  private readonly classes: Map<string, ts.ClassDeclaration>;
  private readonly checker: ts.TypeChecker;

  constructor(program: ts.Program) {
    this.checker = program.getTypeChecker();
    const files = listFiles(program);
    const classes = files.flatMap((file) => file.statements.filter(ts.isClassDeclaration));
    this.classes = new Map(classes.map((name) => [textOf(name), name]));
    for (const file of files) this.collect(file, undefined);

    this.reach(undefined);
    let size;
    do {
      size = this.used.size;
      for (const owner of classes.filter((name) => this.used.has(name))) {
        for (const member of owner.members) {
          if (!this.used.has(member) && this.isCalledFromOutside(owner, member)) this.reach(member);
        }
      }
    } while (this.used.size > size);
  }

  /** Notes what each name uses. Code outside of names runs as soon as its file is loaded. */
  private collect(node: ts.Node, user: Name | undefined): void {
    if (ts.isImportDeclaration(node)) return;
    if (isTemplate(node)) [user] = this.checker.getTypeAtLocation(node.parameters[0]).symbol.declarations!;
    else if (isName(node)) user = node;

    for (const name of this.findDeclarations(node).map(nameAround)) {
      if (!name || name === user) continue;
      if (user && isPassedInput(node)) this.passed.push([name, user]);
      else this.uses.set(user, (this.uses.get(user) ?? new Set()).add(name));
    }
    node.forEachChild((child) => this.collect(child, user));
  }

  /** Of what the node refers to. */
  private findDeclarations(node: ts.Node): ts.Declaration[] {
    if (ts.isElementAccessExpression(node)) {
      // A computed key reaches whatever its type lists.
      const key = this.checker.getTypeAtLocation(node.argumentExpression);
      const keys = (key.isUnion() ? key.types : [key]).filter((type) => type.isStringLiteral());
      return keys.flatMap(({ value }) => this.findMember(node.expression, value));
    }
    if (!ts.isIdentifier(node) && !ts.isPrivateIdentifier(node) && !ts.isStringLiteral(node)) return [];
    // `lazyView` takes the name of a class.
    if (ts.isStringLiteral(node) && this.classes.has(node.text)) return [this.classes.get(node.text)!];
    const { parent } = node;
    if (ts.isTypeElement(parent) && parent.name === node) return [];
    if (ts.isBindingElement(parent) && (parent.propertyName ?? parent.name) === node) {
      return this.findMember(parent.parent, node.text);
    }
    const symbol = ts.isShorthandPropertyAssignment(parent)
      ? this.checker.getShorthandAssignmentValueSymbol(parent)
      : this.checker.getSymbolAtLocation(node);
    const isImported = symbol && symbol.flags & ts.SymbolFlags.Alias;
    return (isImported ? this.checker.getAliasedSymbol(symbol) : symbol)?.declarations ?? [];
  }

  private findMember(owner: ts.Node, name: string): ts.Declaration[] {
    const type = this.checker.getNonNullableType(this.checker.getTypeAtLocation(owner));
    return this.checker.getPropertyOfType(type, name)?.declarations ?? [];
  }

  private reach(name: Name | undefined): void {
    if (name) this.used.add(name);
    for (const next of this.uses.get(name) ?? []) if (!this.used.has(next)) this.reach(next);
  }

  /** By a library, or through a base class or an interface. */
  private isCalledFromOutside(owner: ts.ClassDeclaration, member: ts.ClassElement): boolean {
    if (hooks.test(textOf(member))) return true;
    const bases = (owner.heritageClauses ?? []).flatMap(({ types }) => [...types]);
    return bases.some((base) => {
      const inherited = this.findMember(base, textOf(member));
      if (inherited.some((other) => this.used.has(other) || !isOurs(other.getSourceFile()))) return true;
      const [next] = this.checker.getTypeAtLocation(base).symbol?.declarations ?? [];
      return next && ts.isClassDeclaration(next) && this.isCalledFromOutside(next, member);
    });
  }
}

const isOurs = (file: ts.SourceFile) => !file.fileName.includes('/node_modules/');
const listFiles = (program: ts.Program) => program.getSourceFiles().filter(isOurs);
const textOf = (name: Name) => ts.getNameOfDeclaration(name)?.getText() ?? '';

/** This and the next two go by names that are private to Angular. Should they change, `checkUnused` says so. */
const isTranslated = ({ fileName }: ts.SourceFile) => fileName.endsWith('.ngtypecheck.ts');

/** The function into which Angular translates a component's template. */
const isTemplate = (node: ts.Node): node is ts.FunctionDeclaration =>
  ts.isFunctionDeclaration(node) && /^_tcb_?\d+$/.test(textOf(node));

/** In a translated template. Passing an input doesn't make it used. */
const isPassedInput = ({ parent: { parent } }: ts.Node) =>
  ts.isElementAccessExpression(parent) &&
  parent.argumentExpression.getText().endsWith('INPUT_SIGNAL_BRAND_WRITE_TYPE');

/** The names that a statement or a member declares. */
function namesIn(node: ts.Node): Name[] {
  return ts.isVariableStatement(node) ? [...node.declarationList.declarations] : isName(node) ? [node] : [];
}

function isName(node: ts.Node): node is Name {
  if (ts.isClassElement(node)) {
    return !!node.name && ts.isClassDeclaration(node.parent) && !isModelField(node);
  }
  if (ts.isVariableDeclaration(node)) return ts.isSourceFile(node.parent.parent.parent);
  return ts.isDeclarationStatement(node) && !!node.name && ts.isSourceFile(node.parent) && !isTemplate(node);
}

const isModelField = (node: ts.Node) =>
  ts.isPropertyDeclaration(node) && node.getSourceFile().fileName.includes('/core/models/');

/** The name that a declaration is or belongs to; none for a library's. */
function nameAround(declaration: ts.Declaration): Name | undefined {
  if (!isOurs(declaration.getSourceFile())) return undefined;
  return ts.isTypeElement(declaration) ? declaration : ts.findAncestor(declaration, isName);
}
